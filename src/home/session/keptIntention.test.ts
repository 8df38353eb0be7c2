import { TYPED_SAVE_DELAY } from "@/core/storage/keepTyped";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createIntentionDraft } from "./intentionDraft";
import { keepIntention } from "./keptIntention";

beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
});

/** Home as a start finds it: the field holds the text of a session that goes on, or nothing. */
async function open(session = "") {
  const home = { session, draft: createIntentionDraft(session) };
  keepIntention(home.draft, () => home.session !== "");
  await jest.advanceTimersByTimeAsync(0);
  return home;
}
const pass = () => jest.advanceTimersByTimeAsync(TYPED_SAVE_DELAY);
const textOf = ({ draft }: Awaited<ReturnType<typeof open>>) => draft.state.get().text;

test("an intention that was written and not begun outlasts restarts, until its session begins", async () => {
  (await open()).draft.write("أكتب تقرير الفيزياء");
  await pass();
  expect(textOf(await open())).toBe("أكتب تقرير الفيزياء");
  const home = await open();
  expect(textOf(home)).toBe("أكتب تقرير الفيزياء");

  home.session = textOf(home);
  home.draft.change({ isEdited: false });
  await pass();
  expect(textOf(await open())).toBe("");
});

test("it takes the place neither of a session's own intention nor of a later day's offers", async () => {
  (await open()).draft.write("أقرأ");
  await pass();
  expect(textOf(await open("أكتب"))).toBe("أكتب");
  jest.setSystemTime(Date.now() + 6 * 3_600_000);
  expect(textOf(await open())).toBe("");
  // An edited field would rename a session that is found later, when the storage answers at a second try.
  expect((await open()).draft.state.get().isEdited).toBe(false);
});
