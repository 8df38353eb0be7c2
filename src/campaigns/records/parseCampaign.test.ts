/*
 * Tests what the campaign parser refuses, takes or quietly drops, and how parsed campaigns are
 * then compared by version, chosen by history and moment, and forgotten when the history is full.
 * Most cases change a few fields of a made campaign, so each names just what it is about.
 */
import { button, makeCampaign } from "@tests/servers/campaigns/shelf";
import { automaticCandidates, meetsVersion } from "./campaignEligibility";
import { parseCampaignHistory } from "./campaignHistory";
import { parseCampaign } from "./parseCampaign";

const parse = (fields: object, id = "1") => parseCampaign(makeCampaign(id, fields));
const video = (url: string, aspectRatio = 1) => ({ video: { version: 1, url, aspectRatio } });
const leadsTo = (type: string, value: string) => ({ buttons: [button(type, "افتح", value)] });

// Each entry is enough by itself to have the whole campaign refused. "constructor" is there
// because every plain object inherits that name: a lookup that did not ask for own keys would take
// it for a screen. Equal start and end leave no moment at which the campaign could run.
test.each<object>([
  { imageUrl: undefined },
  { imageUrl: "http://pictures.test/a.jpg" },
  { imageUrl: "https://user@pictures.test/a.jpg" },
  { startsAt: 5, endsAt: 5 },
  { showCountdown: null },
  { title: " " },
  { audience: "subscribers" },
  { buttons: [] },
  leadsTo("dismiss", "x"),
  leadsTo("screen", "constructor"),
  leadsTo("url", "javascript:alert(1)"),
  leadsTo("content", "../settings"),
  leadsTo("purchase", ""),
  { moments: ["visit", "visit"] },
  { moments: ["sunrise"] },
  { video: null },
  video("https://films.test:8443/a.mp4"),
  video("https://films.test/a b.mp4"),
  video("https://films.test/a.mp4", 5),
])("a campaign with %j is refused", (fields) => expect(parse(fields)).toBeNull());

// Each plant sign takes two UTF-16 units, so this title has a length of 240 but counts as 120
// characters. The video shows that plain http is accepted on the loopback address.
test.each<object>([
  { title: "🌱".repeat(120) },
  video("http://127.0.0.1:8787/a.mp4"),
  leadsTo("pack", "cp-3"),
])("a campaign with %j is taken", (fields) => expect(parse(fields)).not.toBeNull());

test("what only decorates is dropped when it is faulty, and the campaign stays", () => {
  const runs = (text: string) => [{ text, bold: false }];
  const blocks = [
    { type: "paragraph", runs: runs("أهلًا") },
    { type: "list", ordered: true, items: [runs("أ"), runs("ب")] },
  ];
  const bodyRich = { version: 1, blocks };
  expect(parse({ bodyRich, body: "أهلًا\n\n1. أ\n2. ب" })?.bodyRich).toEqual(bodyRich);

  // The second space after "2." makes the plain body differ from the text of the blocks, which is
  // enough to lose bodyRich. The unknown moment is left out, and the others come back in a fixed
  // order.
  const faulty = { bodyRich, body: "أهلًا\n\n1. أ\n2.  ب", imageOnly: { version: 1, aspectRatio: 3 } };
  const campaign = parse({ ...faulty, moments: ["cycle_complete", "sunrise", "visit"] });
  expect(campaign?.moments).toEqual(["visit", "cycle_complete"]);
  expect(campaign).not.toHaveProperty("bodyRich");
  expect(campaign).not.toHaveProperty("imageOnly");
});

test.each([
  ["1.10.0", "1.9.9", true],
  ["2.9.0", "2.10.0", false],
  ["2.0", "1.0.0", true],
  ["2.0", "2.0.0", false],
  ["1.0.0", "1.0.0", true],
])("version %s against the least %s: %s", (version, least, passes) =>
  expect(meetsVersion(version, least)).toBe(passes),
);

test("the most important comes first, of those that the history and the moment allow", () => {
  // At device day 10, campaign 2 was last seen exactly one day ago and passes, while 6 misses the
  // gap by one millisecond and 7 is snoozed for one more. Campaign 4 was dismissed and 5 has used
  // up its views.
  const day = 86_400_000;
  const seen = { views: 1, lastViewedAt: 9 * day, snoozedUntil: 0, dismissed: false };
  const history = {
    2: seen,
    4: { ...seen, dismissed: true },
    5: { ...seen, views: 3 },
    6: { ...seen, lastViewedAt: 9 * day + 1 },
    7: { ...seen, snoozedUntil: 10 * day + 1 },
  };
  // Ids are the positions counted from 1, so the entry with priority 51 is campaign 3 and comes
  // first. Campaigns 8 to 11 fail by presentation, moment, end time and platform; the end of 500
  // equals the context's now.
  const fields = [
    {},
    {},
    { priority: 51 },
    {},
    {},
    {},
    {},
    { presentation: "none" },
    { moments: ["cycle_complete"] },
    { endsAt: 500 },
    { platform: "ios" },
  ];
  const campaigns = fields.map((own, index) => parse(own, String(index + 1))!);
  const context = { now: 500, platform: "android", version: "1.0.0", history, deviceNow: 10 * day } as const;
  expect(automaticCandidates(campaigns, ["visit"], context).map(({ id }) => id)).toEqual(["3", "1", "2"]);
});

test("a full history forgets the oldest campaign", () => {
  const entry = { views: 1, lastViewedAt: 0, snoozedUntil: 0, dismissed: true };
  // Ids 1 to 301 are one too many, so 1 is dropped. Object keys that look like whole numbers are
  // listed in ascending order, which is why the first one left is "2" although the parser sorts
  // the highest first.
  const ids = Object.keys(
    parseCampaignHistory(Object.fromEntries(Array.from({ length: 301 }, (_, at) => [at + 1, entry]))),
  );
  expect([ids.length, ids[0]]).toEqual([300, "2"]);
});
