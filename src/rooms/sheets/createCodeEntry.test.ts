import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { isRoomEntryRetryable, RoomApiError } from "@/rooms/client/RoomApiError";
import { type CodeEntryParts, createCodeEntry } from "./createCodeEntry";

const room = { code: "ABC234", name: "المساء" };
const KEY = "NF-ABCDEF123456";
const settle = () => new Promise((done) => setTimeout(done));
const refuse = (code: string) => () => Promise.reject(new RoomApiError(code, 403));

async function typed(text: string, own: Partial<CodeEntryParts> = {}) {
  const saved: string[] = [];
  const parts = {
    draft: { load: async () => "", save: async (draft: string) => saved.push(draft) },
    resolveRoom: jest.fn(async () => room),
    activatePreview: jest.fn(async () => ({ until: 0 })),
    discardInviteLanding: jest.fn(),
    beforeEnter: async () => undefined,
    onEnter: jest.fn(),
    onPreview: jest.fn(),
    ...own,
  };
  const entry = createCodeEntry(parts, null);
  entry.start();
  await settle();
  entry.type(text);
  return { entry, parts, saved };
}

test("a double press enters once; a preview key is used up", async () => {
  const { entry, parts } = await typed("abc 234");
  await Promise.all([entry.enter(), entry.enter()]);
  expect(parts.onEnter).toHaveBeenCalledTimes(1);

  const preview = await typed(KEY);
  await preview.entry.enter();
  expect(preview.parts.activatePreview).toHaveBeenCalledWith(KEY.toLowerCase());
  expect(preview.saved.at(-1)).toBe("");
});

test.each<[string, Partial<CodeEntryParts>, string | undefined]>([
  ["ABC231", {}, texts.invalidCode],
  ["ABC234", { resolveRoom: refuse("banned") }, texts.errors.banned],
  ["ABC234", { beforeEnter: refuse("unavailable") }, texts.errors.unavailable],
  [KEY, { beforeEnter: refuse("unavailable") }, texts.previewMode.invalid],
  ["ABC234", { draft: { load: async () => "", save: refuse("disk") } }, texts.roomsSheet.codeSaveFailed],
])("%s fails with its own words and stays typed (%#)", async (text, own, message) => {
  const { entry, parts } = await typed(text, own);
  await entry.enter();
  expect(entry.state.get()).toMatchObject({ text, message, isEntering: false });
  expect(parts.onEnter).not.toHaveBeenCalled();
});

test("an answer after the sheet has closed enters no room", async () => {
  let answer = () => {};
  const { entry, parts } = await typed("ABC234", {
    resolveRoom: () => new Promise((done) => (answer = () => done(room))),
  });
  const entering = entry.enter();
  await settle();
  entry.cancel();
  answer();
  await entering;
  expect(parts.onEnter).not.toHaveBeenCalled();
});

test("only what may pass by itself is worth another try", () => {
  const statuses = [0, 400, 403, 404, 408, 409, 429, 500, 503];
  const retryable = statuses.filter((status) => isRoomEntryRetryable(new RoomApiError("any", status)));
  expect(retryable).toEqual([0, 408, 429, 500, 503]);
  expect(isRoomEntryRetryable(new TypeError("a broken answer"))).toBe(true);
});
