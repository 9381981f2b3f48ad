/*
 * Tests the world of bodies on its own: which pairs touch during a step, in what order they are
 * told, and how falling bodies bounce. A body goes in with Add and is moved with MoveTo, which
 * sweeps the way, or with Teleport, which does not; Step then reports through onContact.
 * NamedWorld turns the reports into a short string, so that a whole step can be compared at once.
 * The last two tests use ContactWorld directly, with random numbers from a fixed seed.
 */
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "platform/contacts/ContactWorld.h"

namespace gems {
namespace {

using Phase = Contact::Phase;

// Bodies with one-letter names, and what they were told: "a+b" when a heard that b touches it, "a=b" that it
// still does, "a-b" that it has left.
struct NamedWorld : ContactWorld {
  NamedWorld() {
    onContact = [this](const Contact& contact) {
      const char sign = contact.phase == Phase::Enter ? '+' : contact.phase == Phase::Stay ? '=' : '-';
      told += std::string(told.empty() ? "" : " ") + NameOf(contact.self) + sign + NameOf(contact.other);
      normal = contact.normal;
      if (afterTold) afterTold(contact);
    };
  }

  // The name travels in the owner pointer, so a contact can be turned back into a letter without a
  // table. The names are string literals, which outlive the world, and nothing here writes through
  // the pointer.
  BodyId Add(const char* name, Body body) {
    body.owner = const_cast<char*>(name);
    return ContactWorld::Add(body);
  }
  char NameOf(BodyId id) const { return *static_cast<const char*>(Get(id).owner); }

  // Clears the text first, so the result covers this step alone. The normal is not cleared and
  // keeps its value through steps without a contact.
  std::string Step() {
    told.clear();
    ContactWorld::Step(0.02f);
    return told;
  }

  std::string told;
  Vec2 normal;  // of the last contact told
  // Runs after the contact has been written down, so it may switch off or remove the bodies just
  // named.
  std::function<void(const Contact&)> afterTold;
};

TEST(Contacts, FastBodiesTouchWhatLiesOnTheirWay) {
  const Shape circle = Shape::Circle(5), box = Shape::Box({20, 10});
  struct Case {
    const char* what;
    Shape mover, other;
    Vec2 from, to;  // the other one stands at the origin
    bool touches;
    Vec2 normal;  // towards the one that stands
  };
  // Circles of 5 touch at a distance of 10: at a height of 6 that is 8 before the centre, hence
  // the normal (0.8, -0.6). The box reaches to (10, 5); a circle coming down at x = 13 meets that
  // corner at y = 9, and (-3, -4) / 5 gives (-0.6, -0.8). The way from (9, 14) to (19, 4) passes
  // the corner at about 5.66 and misses, although it crosses the square corner of the box grown by
  // 5.
  const Case cases[] = {
      {"circle through circle", circle, circle, {-100, 0}, {100, 0}, true, {1, 0}},
      {"off the centre", circle, circle, {-100, 6}, {100, 6}, true, {0.8f, -0.6f}},
      {"just beside", circle, circle, {-100, 10.1f}, {100, 10.1f}, false, {}},
      {"stops before", circle, circle, {-100, 0}, {-10.1f, 0}, false, {}},
      {"circle onto the flat of a box", circle, box, {3, 100}, {3, -100}, true, {0, -1}},
      {"circle onto the corner of a box", circle, box, {13, 100}, {13, -100}, true, {-0.6f, -0.8f}},
      {"circle around the corner of a box", circle, box, {9, 14}, {19, 4}, false, {}},
      {"box through circle", box, circle, {0, -100}, {0, 100}, true, {0, 1}},
      {"box through box", box, box, {-100, 9}, {100, 9}, true, {1, 0}},
      {"box above box", box, box, {-100, 10.1f}, {100, 10.1f}, false, {}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    // A new world for each row, because the rows without a touch expect a normal that no contact
    // has set.
    NamedWorld world;
    world.Add("o", {.shape = c.other});
    const BodyId mover = world.Add("m", {.position = c.from, .shape = c.mover, .motion = Motion::Moved});
    // This step sees the mover at its start, which must not touch yet; the next one sweeps from
    // there.
    ASSERT_EQ(world.Step(), "");
    world.MoveTo(mover, c.to);
    ASSERT_EQ(world.Step(), c.touches ? "m+o o+m" : "");
    // The last message is the one to o, so the normal points from m to o.
    EXPECT_NEAR(world.normal.x, c.normal.x, 1e-4f);
    EXPECT_NEAR(world.normal.y, c.normal.y, 1e-4f);
  }
}

TEST(Contacts, EachTouchBeginsLastsAndEndsOnce) {
  NamedWorld world;
  world.Add("o", {.shape = Shape::Circle(5), .isTrigger = true});
  const BodyId mover =
      world.Add("m", {.position = {-20, 0}, .shape = Shape::Circle(5), .motion = Motion::Moved});
  // The two touch below a distance of 10. From 40 to -40 the mover passes right through: the touch
  // begins in that step, though the way ends far outside, and is over in the next one, without a
  // step in which it lasts.
  const std::pair<float, const char*> way[] = {{-9, "m+o o+m"}, {0, "m=o o=m"}, {0, "m=o o=m"},
                                               {20, "m-o o-m"}, {40, ""},       {-40, "m+o o+m"},
                                               {-40, "m-o o-m"}};
  for (const auto& [x, told] : way) {
    world.MoveTo(mover, {x, 0});
    EXPECT_EQ(world.Step(), told) << "at " << x;
  }
}

TEST(Contacts, BodiesInMotionMeetUnlessTheirKindsIgnoreEachOther) {
  for (const bool ignore : {false, true}) {
    NamedWorld world;
    // Bit 3 of touches stands for bodies of kind 3. With that bit cleared, two chips of this kind
    // pass through each other.
    const Body chip{
        .shape = Shape::Circle(5), .motion = Motion::Moved, .kind = 3, .touches = ignore ? ~(1u << 3) : ~0u};
    const BodyId a = world.Add("a", chip), b = world.Add("b", chip);
    // Both were added at the same spot, so they are set apart before a step can find them
    // touching.
    world.Teleport(a, {-50, 0});
    world.Teleport(b, {50, 0});
    world.Step();
    // They swap places in one step and are 100 apart before and after it, so only their motion
    // against each other shows that they met.
    world.MoveTo(a, {50, 0});
    world.MoveTo(b, {-50, 0});
    EXPECT_EQ(world.Step(), ignore ? "" : "a+b b+a");
  }
}

TEST(Contacts, NothingIsTouchedOnTheWayOfATeleportOrWhileSwitchedOff) {
  NamedWorld world;
  world.Add("o", {.shape = Shape::Circle(5)});
  const BodyId mover =
      world.Add("m", {.position = {-50, 0}, .shape = Shape::Circle(5), .motion = Motion::Moved});
  world.Teleport(mover, {50, 0});
  EXPECT_EQ(world.Step(), "");

  world.SetEnabled(mover, false);
  world.MoveTo(mover, {-50, 0});
  EXPECT_EQ(world.Step(), "");
  // The way made while switched off is not made up for: the body goes on from -50, and only the
  // next move is swept.
  world.SetEnabled(mover, true);
  EXPECT_EQ(world.Step(), "");

  world.MoveTo(mover, {50, 0});
  EXPECT_EQ(world.Step(), "m+o o+m");
}

// A chip between two slots is taken by the one it meets first, whatever the taker does with it.
TEST(Contacts, AListenerEndsTheOtherContactsOfABody) {
  struct Case {
    const char* what;
    std::function<void(NamedWorld&, BodyId chip)> take;
    const char* nextStep;
  };
  const Case cases[] = {
      {"switched off", [](NamedWorld& world, BodyId chip) { world.SetEnabled(chip, false); }, ""},
      {"removed", [](NamedWorld& world, BodyId chip) { world.Remove(chip); }, ""},
      {"its place taken by a new one",
       [](NamedWorld& world, BodyId chip) {
         world.Remove(chip);
         // The new body is added while the step is still telling contacts and may get the place of
         // the removed one. It must not inherit the chip's contact with b.
         world.Add("n", {.position = {500, 0}, .shape = Shape::Circle(5), .motion = Motion::Moved});
       },
       ""},
      {"used again at once elsewhere",
       [](NamedWorld& world, BodyId chip) {
         world.SetEnabled(chip, false);
         world.Teleport(chip, {100, 0});
         world.SetEnabled(chip, true);
       },
       "c+z z+c"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    NamedWorld world;
    // The chip comes down at x = 0, one unit beside both boxes. The top of a is at 6 and that of b
    // at 5, so it meets a first, although b was added earlier.
    world.Add("b", {.position = {6, 0}, .shape = Shape::Box({10, 10})});
    world.Add("a", {.position = {-6, 1}, .shape = Shape::Box({10, 10})});
    world.Add("z", {.position = {100, 0}, .shape = Shape::Circle(5)});
    const BodyId chip =
        world.Add("c", {.position = {0, 50}, .shape = Shape::Circle(5), .motion = Motion::Moved});
    world.afterTold = [&](const Contact& contact) {
      // The chip hears of the touch before a does. Waiting for the message to a lets both sides be
      // told before the chip is taken.
      if (world.NameOf(contact.self) == 'a') c.take(world, chip);
    };
    world.MoveTo(chip, {0, 0});
    EXPECT_EQ(world.Step(), "c+a a+c");
    // No "c-a" is expected in any row: a body that was switched off or removed leaves its contacts
    // without a word.
    EXPECT_EQ(world.Step(), c.nextStep);
  }
}

// The search for neighbours must find the same pairs as asking everybody, wherever the bodies are.
TEST(Contacts, FindsEveryPairInACrowd) {
  Random random(7);
  const auto place = [&] { return Vec2{random.Between(-300, 300), random.Between(0, 900)}; };
  ContactWorld world;
  std::vector<BodyId> bodies;
  for (int i = 0; i < 150; ++i) {
    // Now and then a wall that crosses most of the crowd.
    const Shape shape = i % 30 == 0  ? Shape::Box({10, 700})
                        : i % 3 == 0 ? Shape::Box({random.Between(5, 80), random.Between(5, 80)})
                                     : Shape::Circle(random.Between(2, 30));
    // Every second body stands still, among them all the walls, as their numbers are multiples of
    // 30.
    bodies.push_back(world.Add({.shape = shape, .motion = i % 2 ? Motion::Moved : Motion::Fixed}));
  }
  // Multisets, so that a pair told twice is noticed as well as one that is missing. Both
  // directions count, as each body hears of the other.
  std::multiset<std::pair<uint32_t, uint32_t>> found, expected;
  world.onContact = [&](const Contact& contact) { found.insert({contact.self.index, contact.other.index}); };
  for (int round = 0; round < 20; ++round) {
    found.clear();
    expected.clear();
    // Teleports leave no way to sweep, so only the places at the end count, which is what the
    // comparison below works out. The handler takes messages of any phase, so a farewell to a pair
    // from the round before would break the equality too.
    for (BodyId body : bodies) world.Teleport(body, place());
    for (BodyId a : bodies) {
      for (BodyId b : bodies) {
        if (a == b || (world.Get(a).motion == Motion::Fixed && world.Get(b).motion == Motion::Fixed))
          continue;
        // Two shapes overlap when the distance vector between their centres lies in the sum of
        // both: circles of 5 and 7 touch within a circle of 12.
        const Shape sum = world.Get(a).shape + world.Get(b).shape;
        if (sum.Contains(world.Get(a).position - world.Get(b).position)) expected.insert({a.index, b.index});
      }
    }
    world.Step(0.02f);
    // Guards against a crowd so thin that the comparison would prove nothing.
    ASSERT_GT(expected.size(), 100u);
    ASSERT_EQ(found, expected);
  }
}

// Chips that fall freely through a field of pegs between two walls: none sinks into a peg, none escapes, and
// none stays up there, not even one that starts exactly above a peg or inside one.
TEST(Contacts, FallingBodiesBounceTheirWayDown) {
  constexpr float kChip = 11, kPeg = 6, kUnseenDepth = 1;
  // Declared before the world, which keeps a pointer to it and so has to go first.
  Random random(1);
  ContactWorld world;
  world.random = &random;
  std::vector<Vec2> pegs;
  for (int row = 0; row < 12; ++row) {
    for (int column = 0; column < 10; ++column) {
      pegs.push_back(
          {60.0f * static_cast<float>(column) + (row % 2 ? 30.0f : 0.0f), -60.0f * static_cast<float>(row)});
      world.Add({.position = pegs.back(), .shape = Shape::Circle(kPeg)});
    }
  }
  // Walls 20 wide around -45 and 615 leave the room from -35 to 605, the numbers used in the
  // checks below. They reach from 400 down to -1000, past the line where chips are taken out.
  for (float x : {-45.0f, 615.0f}) world.Add({.position = {x, -300}, .shape = Shape::Box({20, 1400})});

  const FallRules fall{.gravity = 5000,
                       .minRestitution = 0.2f,
                       .maxRestitution = 0.45f,
                       .minBounceSpeed = 80,
                       .slideKept = 0.9f,
                       .normalTurn = 0.25f,
                       .touchDepth = 0.25f};
  std::vector<BodyId> chips;
  for (int i = 0; i < 200; ++i) {
    // Each chip starts exactly above a peg of the first row. The first ten start at a height of 3,
    // inside the peg, and must be more than 16 from its centre after a single step.
    const Vec2 start{static_cast<float>(i % 10) * 60, i < 10 ? 3.0f : 100.0f};
    chips.push_back(world.Add({.position = start,
                               .shape = Shape::Circle(kChip),
                               .motion = Motion::Falling,
                               .kind = 1,
                               .touches = ~(1u << 1),
                               .fall = fall}));
  }
  int bounces = 0;
  world.onContact = [&](const Contact& contact) {
    // Counts the message to the chip only, since the peg or wall hears of the same touch.
    if (contact.phase == Phase::Enter && world.Get(contact.self).kind == 1) ++bounces;
  };

  for (int step = 0; step < 400; ++step) {
    world.Step(0.02f);
    for (BodyId chip : chips) {
      if (!world.IsEnabled(chip)) continue;
      const Vec2 position = world.Get(chip).position;
      ASSERT_GT(position.x, -35 + kChip - kUnseenDepth);
      ASSERT_LT(position.x, 605 - kChip + kUnseenDepth);
      for (Vec2 peg : pegs) ASSERT_GT(Distance(position, peg), kChip + kPeg - kUnseenDepth);
      // The lowest pegs are at -660, so a chip below -800 has passed them all. Whoever is still
      // enabled after the 8 seconds got stuck.
      if (position.y < -800) world.SetEnabled(chip, false);
    }
  }
  for (BodyId chip : chips) EXPECT_FALSE(world.IsEnabled(chip)) << "still at " << world.Get(chip).position.y;
  EXPECT_GT(bounces, 200 * 8);
}

}  // namespace
}  // namespace gems
