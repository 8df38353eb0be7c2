/*
 * Drives the editor store without a screen, with a made-up permission answer and a mock in place
 * of storage. The save tests follow one path: the form becomes a draft, a draft with a reminder
 * asks for permission, and then it is stored or an error stays in the state. The last two tests
 * run on a fixed clock, because reminder times are judged against the present.
 */
import type { ReminderPermission } from "@/planning/reminders/planningReminders";
import { createEditorStore } from "./editorStore";
import { switchReminder } from "./intentionForm";

function openEditor(ask: () => Promise<ReminderPermission>) {
  const editor = createEditorStore(null, "2025-03-10", ask);
  // With the reminder on, the draft carries minute 540, so save has to ask before it stores.
  editor.change({ title: "a", hasReminder: true });
  return { editor, store: jest.fn(async () => undefined) };
}

test.each([
  ["denied", "permission"],
  ["settings-required", "settings"],
] as const)("after %s it saves without the reminder, and does not ask again", async (answer, error) => {
  const ask = jest.fn(async () => answer);
  const { editor, store } = openEditor(ask);
  await editor.save(store);
  expect([editor.state.get().error, store.mock.calls.length]).toEqual([error, 0]);
  await editor.save(store, true);
  expect(store).toHaveBeenCalledWith(expect.objectContaining({ title: "a", reminderMinutes: null }));
  expect(ask).toHaveBeenCalledTimes(1);
});

test("closed while the system asks, it stores nothing", async () => {
  const { editor, store } = openEditor(async () => "granted");
  const saving = editor.save(store);
  // By now save has run up to its await; isClosed is read after the answer, so closing here still
  // stops it.
  editor.close();
  await saving;
  expect(store).not.toHaveBeenCalled();
});

test("a double tap saves once, and a failure keeps what was written", async () => {
  const { editor, store } = openEditor(async () => "granted");
  store.mockRejectedValue(new Error("full"));
  // isSaving is set before the first await, so the second call finds it and returns.
  await Promise.all([editor.save(store), editor.save(store)]);
  expect(store).toHaveBeenCalledTimes(1);
  expect(editor.state.get()).toMatchObject({ error: "save", isSaving: false, form: { title: "a" } });
});

test("a reminder that was switched on and off again is no change, though its hidden time has moved", () => {
  jest.useFakeTimers({ now: new Date("2025-03-10T14:07") });
  const editor = createEditorStore(null, "2025-03-10", async () => "granted");
  const flip = () => editor.change(switchReminder(editor.state.get().form, new Date()));
  flip();
  flip();
  // At 14:07, minute 847, the held 9:00 is past, so the first flip moves it to 855. The second
  // leaves it there, but a reminder that is off gives null in both drafts.
  expect([editor.state.get().form.reminderMinutes, editor.hasUnsaved()]).toEqual([14 * 60 + 15, false]);
  editor.change({ notes: "x" });
  expect(editor.hasUnsaved()).toBe(true);
  jest.useRealTimers();
});

test("a reminder that another day puts into the past is called lost, unless it comes again", () => {
  jest.useFakeTimers({ now: new Date("2025-03-09T14:00") });
  const { editor } = openEditor(async () => "granted");
  const isLost = () => editor.state.get().isReminderLost;
  expect(isLost()).toBe(false);
  editor.changeDate("2025-03-09");
  expect(isLost()).toBe(true);
  editor.change({ kind: "daily" });
  expect(isLost()).toBe(false);
  jest.useRealTimers();
});
