#include "engine/data/XElement.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/Error.h"

namespace Engine {

TEST(XElement, ReadsElementsAttributesAndText) {
  const XElement book = XElement::Parse(
      "<?xml version='1.0' encoding='utf-16'?><!-- a comment --><book id='1 &amp; 2'>\n <p>Zoë "
      "<b>r&#97;n</b>\t.</p>"
      "<o:p xmlns:o='urn:other'>x</o:p><p><![CDATA[<2>]]></p></book>");
  EXPECT_EQ(book.name(), "book");
  EXPECT_EQ(book.Attribute("id"), "1 & 2");
  EXPECT_EQ(book.Element("p").text(), "Zoë ran\t.");
  ASSERT_EQ(book.Elements("p").size(), 2u);
  EXPECT_EQ(book.Elements("p")[1]->text(), "<2>");
  EXPECT_EQ(book.text(), "\n Zoë ran\t.x<2>");
  EXPECT_FALSE(book.FindElement("b") || book.FindAttribute("p"));
  EXPECT_THROW(book.Element("b"), InvalidDataError);
  EXPECT_THROW(book.Attribute("p"), InvalidDataError);
  EXPECT_FALSE(XElement::Parse("<book xmlns='urn:other'><p/></book>").FindElement("p"));
}

TEST(XElement, RefusesWhatIsNotPlainXML) {
  for (const char* text : {"", "book", "<a>", "<a></b>", "<a/><b/>", "<a>&nothing;</a>", "<a b=c/>", "<n:a/>",
                           "<!DOCTYPE a [<!ENTITY e 'x'>]><a>&e;</a>", "<!DOCTYPE a SYSTEM 'a.dtd'><a/>"}) {
    EXPECT_THROW(XElement::Parse(text), FormatError) << text;
  }
  try {
    XElement::Parse("<a>\n<b>\n</a>");
  } catch (const FormatError& error) {
    EXPECT_NE(std::string(error.what()).find("line 3"), std::string::npos) << error.what();
  }
}

TEST(XElement, ReadsBackWhatItWrote) {
  XElement speak("speak");
  speak.SetAttribute("note", "a\n\"b\" & <c>")
      .AddText(" one ")
      .Add(XElement("break").SetAttribute("time", "1"));
  speak.AddText("two\r\n").SetAttribute("note", speak.Attribute("note") + "!");
  const XElement read = XElement::Parse(speak.ToXMLText());
  EXPECT_EQ(read.Attribute("note"), "a\n\"b\" & <c>!");
  EXPECT_EQ(read.text(), " one two\r\n");
  EXPECT_EQ(read.ToXMLText(), speak.ToXMLText());
}

TEST(XElement, ReadsNumbers) {
  EXPECT_EQ(ParseXMLFloat(" +1e2\n"), 100);
  EXPECT_EQ(ParseXMLFloat("-0.5"), -.5f);
  EXPECT_EQ(ParseXMLFloat(ToXMLText(-INFINITY)), -INFINITY);
  EXPECT_TRUE(std::isnan(ParseXMLFloat("NaN")));
  for (const char* none : {"", "1,5", "inf", "nan", "0x1", "1 2"})
    EXPECT_THROW(ParseXMLFloat(none), FormatError);
}

}  // namespace Engine
