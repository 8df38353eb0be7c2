/*
 * Tests the tag picker through the drawn screen and through its handle, with fakes for the
 * storage. Owner plays the owning screen and keeps editor and selection in state, and writeNewTag
 * brings a test to the point where a name is typed but not saved. From there a test saves through
 * the ref and moves the stopped clock on, so that pending work can end before onSelect is
 * examined.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { type Ref, createRef, useState } from "react";
import { appStrings } from "@/core/texts/appStrings";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import type { IntentionCategory } from "@/intentions/records/categories";
import { resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { TestPreferences } from "@tests/TestPreferences";
import { IntentionTagPicker, type IntentionTagPickerHandle } from "./IntentionTagPicker";
import type { IntentionTagEditor } from "./TagEditorForm";

// The fakes are shared by the tests of this module, so what one test stores must not be there for
// the next.
afterEach(() => {
  resetDatabases();
  keyValueStore.reset();
});

const ignore = () => undefined;
/**
 * Also shared by the tests. The one that expects no call clears it first; the others look at the
 * last call only.
 */
const onSelect = jest.fn();

function Owner({ picker }: { picker: Ref<IntentionTagPickerHandle> }) {
  const [editor, setEditor] = useState<IntentionTagEditor | null>(null);
  const [selected, setSelected] = useState<IntentionCategory | null>(null);
  return (
    <IntentionTagPicker
      ref={picker}
      editor={editor}
      onEditorChange={setEditor}
      selectedId={selected?.id ?? null}
      selectedCategory={selected}
      onSelect={(category) => {
        // Records the call and also feeds the choice back as selectedId. The deletion test needs
        // this, because the picker lets go of a tag only if the deleted id is the selected one.
        onSelect(category);
        setSelected(category);
      }}
      onDelete={async () => undefined}
      onEditorStateChange={ignore}
      onEditorOpen={ignore}
    />
  );
}

async function writeNewTag(name: string) {
  const clock = stopClock("2026-03-02T09:00");
  const picker = createRef<IntentionTagPickerHandle>();
  const drawn = renderScreen(<Owner picker={picker} />, {
    within: (owner) => (
      <TestPreferences>
        <IntentionsProvider>{owner}</IntentionsProvider>
      </TestPreferences>
    ),
  });
  // Lets the work begun at mounting end before the screen is touched.
  await clock.advance(1000);
  fireEvent.press(screen.getByText("وسم جديد"));
  fireEvent.changeText(screen.getByLabelText("اسم الوسم"), name);
  return { clock, drawn, picker };
}

test("a new tag is chosen at once and listed", async () => {
  const { clock, picker } = await writeNewTag("فيزياء");
  act(() => picker.current?.save());
  await clock.advance(1000);
  expect(onSelect).toHaveBeenLastCalledWith(expect.objectContaining({ name: "فيزياء" }));
  expect(screen.getByText("فيزياء")).toBeTruthy();
});

test("a tag that is saved after the picker has gone is chosen for nothing else", async () => {
  const { clock, drawn, picker } = await writeNewTag("كيمياء");
  onSelect.mockClear();
  act(() => picker.current?.save());
  // The picker goes after the save has begun and before the clock moves on, which is the case that
  // its isGone flag is for.
  drawn.rerender(<></>);
  await clock.advance(1000);
  expect(onSelect).not.toHaveBeenCalled();
});

test("a chosen tag that is deleted is chosen no more", async () => {
  const { clock, picker } = await writeNewTag("أحياء");
  act(() => picker.current?.save());
  await clock.advance(1000);
  // A long press opens the editor for the tag that was just made.
  fireEvent(screen.getByText("أحياء"), "longPress");
  fireEvent.press(screen.getByText(appStrings.intentions.categoryRename.delete));
  // The editor is at its delete question by now, so the same handle method deletes instead of
  // saving.
  act(() => picker.current?.save());
  await clock.advance(1000);
  expect(onSelect).toHaveBeenLastCalledWith(null);
});
