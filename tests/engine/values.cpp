namespace {

TEST(engine_values, RotationsAreLeftHanded) {
  auto near = [](Vector3 a, Vector3 b) { return Distance(a, b) < 2e-3f; };
  EXPECT_TRUE(near(Quaternion::Euler(0, 90, 0) * Vector3{0, 0, 1}, {1, 0, 0}));
  EXPECT_TRUE(near(Quaternion::Euler(90, 0, 0) * Vector3{0, 0, 1}, {0, -1, 0}));
  EXPECT_TRUE(near(Quaternion::LookRotation({3, 0, 0}) * Vector3{0, 0, 1}, {1, 0, 0}));
  for (Vector3 angles : {Vector3{10, 20, 30}, {300, 200, 100}, {0, 359, 0}, {90, 45, 0}}) {
    EXPECT_TRUE(near(Quaternion::Euler(angles).angles(), angles)) << angles.x << " " << angles.y << " " << angles.z;
  }
  Matrix place = Matrix::Place({1, 2, 3}, Quaternion::Euler(10, 20, 30), {1, 2, 3});
  EXPECT_TRUE(near(place.Inverse().Point(place.Point({4, 5, 6})), {4, 5, 6}));
  EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
  EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
}

TEST(engine_values, ColoursReadHtmlTexts) {
  EXPECT_EQ(Color::FromHtml("#ff8000")->html(), "FF8000");
  EXPECT_EQ(Color::FromHtml("#f80")->html(), "FF8800");
  EXPECT_EQ(Color::FromHtml("#ff800080")->bytes(), 0xff800080u);
  EXPECT_EQ(Color::FromHtml("Orange")->html(), "FFA500");
  for (auto* bad : {"", "#", "#12345", "#gggggg", "ff8000", "#ff8000000"}) EXPECT_FALSE(Color::FromHtml(bad)) << bad;
}

TEST(engine_values, CurvesFollowKeysAndWrap) {
  Curve curve = Curve::Linear(0, 0, 2, 4);
  curve.after = Curve::Wrap::PingPong;
  curve.before = Curve::Wrap::Loop;
  for (auto [time, value] : {std::pair{0.f, 0.f}, {0.5f, 1.f}, {2.f, 4.f}, {3.f, 2.f}, {5.f, 2.f}, {-0.5f, 3.f}}) {
    EXPECT_NEAR(curve.At(time), value, 1e-5f) << time;
  }
  EXPECT_NEAR(Curve::EaseInOut(0, 0, 1, 1).At(0.25f), 0.15625f, 1e-5f);
}

TEST(engine_values, OrderedMapsKeepTheirOrderAndAddresses) {
  OrderedMap<int, std::string> map{{3, "three"}, {1, "one"}, {2, "two"}};
  std::string* two = map.Find(2);
  map.erase(1);
  for (int i = 10; i < 200; ++i) map[i];
  map[1] = "one again";
  EXPECT_EQ(map.Find(2), two);
  std::vector<int> keys;
  for (auto& [key, value] : OrderedMap(map)) keys.push_back(key);
  EXPECT_EQ(keys.front(), 3);
  EXPECT_EQ(keys.back(), 1);
  EXPECT_EQ(keys.size(), 193u);
}

}  // namespace
