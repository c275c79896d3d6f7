#include "engine/data/OrderedMap.h"

#include <gtest/gtest.h>

namespace Engine {

TEST(OrderedMapTest, FindsAndRemovesAtEverySize) {
  OrderedMap<int, int> map;
  const auto expectSound = [&](int first) {
    int key = first;
    for (const auto& [found, value] : map) EXPECT_EQ(found, key++);
    for (int other = 0; other < 20; ++other)
      EXPECT_EQ(map.Has(other), other >= first && other < key) << other;
  };
  for (int key = 0; key < 20; ++key) {
    map[key] = key * key;
    expectSound(0);
    const OrderedMap<int, int> copy = map;
    EXPECT_EQ(copy.At(key / 2), (key / 2) * (key / 2));
    EXPECT_THROW(map.Add(key, 0), DuplicateKeyError);
  }
  for (int key = 0; key < 20; ++key) {
    EXPECT_TRUE(map.Remove(key));
    EXPECT_FALSE(map.Remove(key));
    expectSound(key + 1);
  }
}

}  // namespace Engine
