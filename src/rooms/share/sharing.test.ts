/*
 * Checks the sharing helpers together: what is sent or copied, what a story shows, when a
 * harvest's day begins, which QR answers are accepted and how large the preview gets. The
 * platform's share module has a fake whose sent texts and missing sheet the tests read and set.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { readCopiedText } from "@/platform/clipboard";
import { sharedTexts, shareSheet } from "@/platform/share.fake";
import { fetchRoomQrSvg } from "./fetchRoomQrSvg";
import { harvestSince, parseHarvest } from "./roomHarvest";
import { roomShareLayout } from "./roomShareLayout";
import { shareRoom } from "./shareRoomText";
import { storyCardLines } from "./storyCard";

// Jest lifts this above the imports, so the modules under test already see the replaced settings.
// The origin is fixed so that a test can pass the same address as the share base and reach the
// branch of `roomLink` that turns to the web host.
jest.mock("@/core/settings", () => ({
  ...jest.requireActual("@/core/settings"),
  BACKEND_ORIGIN: "https://backend.test",
  webHost: "",
}));

const { invites } = focusRoomsStrings;
const room = { code: "ABC234", name: "المساء" };

// The fake sheet is shared by all the tests here, and so is the global `fetch`; without this a
// missing sheet or a canned answer would leak into the next test.
afterEach(() => {
  shareSheet.missing = false;
  jest.restoreAllMocks();
});

test("without a web host the backend gives no link, and the invitation carries the code", async () => {
  // Null says that the sheet was used and nothing is left to tell. The fake keeps a list of texts,
  // so the latest is read from its end.
  expect(await shareRoom(room, "https://backend.test")).toBeNull();
  expect(sharedTexts.at(-1)).toBe(
    `${invites.inviteMessageCode(room.name, room.code)}\n${invites.silentRoom}`,
  );
});

test("without a share sheet the invitation is copied, and the user is told", async () => {
  shareSheet.missing = true;
  expect(await shareRoom(room, "https://rooms.test")).toBe(invites.linkCopied);
  expect(await readCopiedText()).toContain("https://rooms.test/ABC234");
});

test("a hidden intention is not on the picture, nor a goal without its room", () => {
  const card = {
    kind: "session",
    focusedSeconds: 60,
    companions: 0,
    intention: " سر ",
    room: null,
    goalHours: 10,
  } as const;
  // The intention comes out trimmed. No companions and a goal without a room add no lines, so
  // hiding the intention leaves the list empty.
  expect([storyCardLines(card).lines, storyCardLines(card, true).lines]).toEqual([["سر"], []]);
});

test("a harvest's day begins at four, and a bad answer is none", () => {
  // A date and time without a zone is read as local time, which matches the local hours that
  // `harvestSince` works with.
  const at = (time: string) => new Date(`2026-03-${time}`).getTime();
  expect([harvestSince(at("02T03:59")), harvestSince(at("02T04:00"))]).toEqual([
    at("01T04:00"),
    at("02T04:00"),
  ]);
  // Each case spoils one field of an otherwise valid harvest, so only that field can be the cause
  // of the null.
  for (const bad of [{ name: " " }, { people: -1 }, { focusedSeconds: 1.5 }]) {
    expect(parseHarvest({ name: "أ", people: 1, focusedSeconds: 1, ...bad })).toBeNull();
  }
});

// The padded text is exactly 200,000 characters long, which is already too much because the length
// must stay below the limit.
test.each([
  ["a drawing", true, "<svg/>", "<svg/>"],
  ["a page", true, "<html><svg/></html>", null],
  ["too much", true, "<svg".padEnd(200_000), null],
  ["a refusal", false, "<svg/>", null],
])("the QR code from %s", async (_, ok, body, expected) => {
  jest.spyOn(globalThis, "fetch").mockResolvedValue({ ok, text: async () => body } as Response);
  expect(await fetchRoomQrSvg("https://rooms.test", room.code)).toBe(expected);
});

test("the preview takes the room that the dialog leaves", () => {
  const insets = { top: 0, right: 0, bottom: 0, left: 0 };
  const dialog = {
    width: 400,
    height: 800,
    fontScale: 1,
    insets,
    hasLink: true,
    hasToggle: false,
    actionCount: 3,
  };
  expect(roomShareLayout(dialog)).toEqual({ scale: 0.509375, stackedLink: false });
  // Here the sums leave a height of only 2 for the card, so the scale is raised to its floor of
  // 0.28.
  expect(roomShareLayout({ ...dialog, width: 360, height: 640, fontScale: 1.5 })).toEqual({
    scale: 0.28,
    stackedLink: true,
  });
});
