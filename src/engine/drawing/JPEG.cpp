#include "engine/drawing/JPEG.h"

#include <algorithm>
#include <csetjmp>
#include <cstdio>  // the library's header needs it first

// clang-format off
#include <jpeglib.h>
// clang-format on

#include "engine/core/Error.h"

namespace Engine {

namespace {

class Decoder {
 public:
  Decoder(const std::string& name, const std::string& bytes) : _name(name), _bytes(bytes) {
    _info.err = jpeg_std_error(&_errors);
    _info.client_data = this;
    _errors.error_exit = [](j_common_ptr info) {
      std::longjmp(static_cast<Decoder*>(info->client_data)->_exit, 1);
    };
    _errors.output_message = [](j_common_ptr) {};
  }
  ~Decoder() { jpeg_destroy_decompress(&_info); }
  Decoder(const Decoder&) = delete;

  /// The picture's size, without pixels.
  Bitmap ReadHeader() {
    Try([this] {
      jpeg_create_decompress(&_info);
      jpeg_mem_src(&_info, reinterpret_cast<const unsigned char*>(_bytes.data()), _bytes.size());
      jpeg_read_header(&_info, TRUE);
    });
    if (_info.jpeg_color_space == JCS_CMYK || _info.jpeg_color_space == JCS_YCCK) Fail("made for print");
    if (std::max(_info.image_width, _info.image_height) > Bitmap::longestSide) Fail("too large");
    return {int(_info.image_width), int(_info.image_height)};
  }

  Bitmap Read() {
    Bitmap bitmap = ReadHeader();
    const size_t rowLength = size_t(bitmap.width) * 4;
    bitmap.bytes.resize(rowLength * bitmap.height);
    _info.out_color_space = JCS_EXT_RGBA;
    Try([&] {
      jpeg_start_decompress(&_info);
      while (_info.output_scanline < _info.output_height) {
        JSAMPROW row = &bitmap.bytes[rowLength * _info.output_scanline];
        jpeg_read_scanlines(&_info, &row, 1);
      }
    });
    return bitmap;
  }

 private:
  /// The library tells of an error by jumping out of the calls, so they may hold nothing with a destructor.
  template <class Calls>
  void Try(Calls calls) {
    if (setjmp(_exit) == 0) return calls();
    char message[JMSG_LENGTH_MAX];
    _errors.format_message(reinterpret_cast<j_common_ptr>(&_info), message);
    Fail(message);
  }
  [[noreturn]] void Fail(const char* problem) const {
    throw InvalidDataError("Picture " + _name + ": " + problem);
  }

  const std::string &_name, &_bytes;
  jpeg_decompress_struct _info{};
  jpeg_error_mgr _errors{};
  std::jmp_buf _exit;
};

}  // namespace

JPEG::JPEG(std::string name, std::string bytes) : _name(std::move(name)), _bytes(std::move(bytes)) {
  const Bitmap header = Decoder(_name, _bytes).ReadHeader();
  _width = header.width;
  _height = header.height;
}

Bitmap JPEG::Read() const { return Decoder(_name, _bytes).Read(); }

}  // namespace Engine
