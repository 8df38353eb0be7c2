/*
 * Opens each kind of dialog from its own button: plain, glass, form, swipeable window and bottom
 * sheets. A single state value names the dialog that is shown; a button sets it, each dialog
 * compares it with its own name, and `close` clears it. `Goal` appears inside two of them to prove
 * that a dialog shares the stores of the page behind it. `ListSheet` joins a scrolling list to a
 * sheet that can be dragged, and passes the list's offset to the sheet so that one finger movement
 * serves only one of them.
 */
import { useRef, useState } from "react";
import { ScrollView, TextInput, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Button, useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { GlassDialogHeader } from "@/core/dialogs/GlassDialogHeader";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { AppText } from "@/core/look/AppText";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { useGoal } from "./store";

/**
 * The keys identify the dialogs and the values are the button labels. The browser journeys find
 * the sheets by the exact labels of `sheet` and `list`, so changing those words means changing the
 * journeys too.
 */
const names = {
  plain: "نافذة بسيطة",
  confirm: "تأكيد",
  choices: "اختيارات",
  form: "نموذج",
  swipe: "نافذة تُسحب",
  sheet: "لوح سفلي",
  list: "لوح بقائمة",
  stays: "لوح يعود",
} as const;
/**
 * Ties the state below to the keys above, so a comparison with a name that doesn't exist fails to
 * compile.
 */
type Name = keyof typeof names;

export function Dialogs() {
  // One value for all the dialogs, so two can't be visible at once. The dialogs stay in the tree
  // and only their `visible` changes, which lets them play their closing movement.
  const [shown, setShown] = useState<Name | null>(null);
  // Given to nearly every dialog as its way out. The last sheet, `stays`, gets no dismiss callback
  // on purpose: this state keeps its name after a drag, so the sheet has to come back to its
  // place.
  const close = () => setShown(null);
  return (
    <View style={{ gap: 4 }}>
      {(Object.keys(names) as Name[]).map((name) => (
        <CapsuleButton key={name} onPress={() => setShown(name)}>
          <AppText>{names[name]}</AppText>
        </CapsuleButton>
      ))}
      <AppPortal>
        <AppDialog visible={shown === "plain"} onDismiss={close}>
          <AppDialog.Title style={{ textAlign: "right" }}>إنهاء الجولة؟</AppDialog.Title>
          <AppDialog.Content>
            <Goal />
          </AppDialog.Content>
          <AppDialog.Actions>
            <Button onPress={close}>إلغاء</Button>
          </AppDialog.Actions>
        </AppDialog>
        <GlassDialog
          visible={shown === "confirm"}
          onDismiss={close}
          icon="stop-circle-outline"
          title="إيقاف جولة التركيز؟"
          description="بقيت 12 دقيقة. يمكنك أن تحفظ ما أنجزته أو أن تكمل الجولة."
          actions={[
            { label: "أكمل التركيز", tone: "primary", onPress: close },
            { label: "احفظ وتوقّف", tone: "choice", onPress: close },
            { label: "توقّف من دون حفظ", tone: "danger", onPress: close },
            { label: "إلغاء", onPress: close },
          ]}
        />
        <GlassDialog
          visible={shown === "choices"}
          onDismiss={close}
          closable
          closeDisc
          onBack={close}
          backLabel="رجوع"
          title="أين تريد أن تضيف البطاقة؟"
          actions={[
            { label: "الأحياء", tone: "choice", onPress: close },
            { label: "الكيمياء", tone: "choice", loading: true },
            { label: "الفيزياء", tone: "choice", disabled: true },
            { label: "مجموعة جديدة", tone: "primary", onPress: close },
            { label: "جارٍ الحفظ", tone: "neutral", loading: true },
          ]}
        />
        <Form visible={shown === "form"} onDismiss={close} />
      </AppPortal>
      <SwipeDismissableDialog visible={shown === "swipe"} onDismiss={close} style={{ maxWidth: 420 }}>
        <GlassDialogHeader
          icon="flower-outline"
          title="عادة جديدة"
          description="ابدأ بعادة صغيرة تستطيع أن تفعلها كل يوم."
        />
        <View style={{ padding: 24, paddingTop: 0 }}>
          <WheelValueField label="عدد المرات" value={3} onChange={() => {}} min={1} max={9} />
          <Button mode="contained" onPress={close}>
            حفظ
          </Button>
        </View>
      </SwipeDismissableDialog>
      <SwipeDismissableDialog
        visible={shown === "sheet"}
        onDismiss={close}
        presentation="bottom-sheet"
        enterFromBottom
      >
        <View style={{ gap: 12, padding: 24, paddingTop: 4 }}>
          <AppText variant="titleLarge">هدف اليوم</AppText>
          <Goal />
        </View>
      </SwipeDismissableDialog>
      <ListSheet visible={shown === "list"} onDismiss={close} />
      <SwipeDismissableDialog visible={shown === "stays"} presentation="bottom-sheet">
        <AppText style={{ padding: 24 }}>يعود هذا اللوح لأن صاحبه لم يُخفه.</AppText>
      </SwipeDismissableDialog>
    </View>
  );
}

/** Reads and writes a store from inside a dialog. */
function Goal() {
  // Comes from the page's store, not from local state, so the count outlives the dialog. The
  // button writes the rendered count plus one: with 4 rounds a click stores 5, and the sentence
  // above it follows.
  const [rounds, setRounds] = useGoal();
  return (
    <>
      <AppText variant="bodyMedium">هدفك اليوم: {rounds} جولات تركيز.</AppText>
      <Button onPress={() => setRounds(rounds + 1)}>جولة أخرى</Button>
    </>
  );
}

/**
 * A glass dialog with more content than fits on a low screen: eight labelled fields between a
 * title and a footer that stays in view. The fields have neither a value nor a change handler, so
 * each input keeps its own text, and the button at the end simply closes the dialog.
 */
function Form({ visible, onDismiss }: { visible: boolean; onDismiss: () => void }) {
  // These are React Native's bare inputs, which know nothing of the Paper theme, so the border and
  // text colours are passed by hand; otherwise the text could vanish against a dark surface.
  const { colors } = useTheme();
  return (
    <GlassDialog
      visible={visible}
      onDismiss={onDismiss}
      closable
      title="اكتب ما يشغلك"
      stickyActions
      stickyFooter={<AppText variant="bodySmall">يبقى ما تكتبه على هذا الجهاز.</AppText>}
      actions={[{ label: "حفظ", tone: "primary", onPress: onDismiss }]}
    >
      {Array.from({ length: 8 }, (_, index) => (
        <View key={index} style={{ marginBottom: 12 }}>
          <AppText variant="labelLarge">الفكرة {index + 1}</AppText>
          <TextInput
            aria-label={`الفكرة ${index + 1}`}
            style={{
              borderColor: colors.outline,
              borderRadius: 12,
              borderWidth: 1,
              color: colors.onSurface,
              padding: 12,
              textAlign: "right",
            }}
          />
        </View>
      ))}
    </GlassDialog>
  );
}

/**
 * Lets the same downward drag either scroll the list or move the sheet. The sheet hands its
 * gesture, its pan handlers and a `dismiss` function to the child function. The title row takes
 * the pan handlers, and the list is wrapped in the gesture so that the two can work together.
 * Before a drag in the content moves the sheet, `canStartContentDrag` asks whether the list stands
 * at its top.
 */
function ListSheet({ visible, onDismiss }: { visible: boolean; onDismiss: () => void }) {
  // A ref and not state: the scroll handler writes it many times a second, and state would render
  // all thirty rows again each time. The drag check reads it at the moment it is called, so it
  // sees the newest offset.
  const offset = useRef(0);
  // The index of the chosen row, the first at the start. It lives outside the sheet's content, and
  // this component stays mounted while the sheet is closed, so the choice is still there when it
  // opens again.
  const [chosen, setChosen] = useState(0);
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={onDismiss}
      presentation="bottom-sheet"
      canStartContentDrag={() => offset.current <= 0}
      style={{ maxHeight: 520 }}
    >
      {({ androidScrollGesture, contentPanHandlers, dismiss }) => (
        <>
          <View
            {...contentPanHandlers}
            style={{ flexDirection: "row-reverse", justifyContent: "space-between", paddingHorizontal: 24 }}
          >
            <AppText variant="titleLarge">اختر سورة</AppText>
            <Button onPress={dismiss}>تم</Button>
          </View>
          <GestureDetector gesture={androidScrollGesture}>
            <ScrollView
              testID="sheet-list"
              style={{ flexShrink: 1 }}
              contentContainerStyle={{ padding: 24 }}
              scrollEventThrottle={16}
              onScroll={(event) => {
                // With the list scrolled 120 down, the check `offset.current <= 0` fails and a
                // downward drag scrolls back. At 0 it passes and the drag takes the sheet along. A
                // list that bounces past its top reports a negative offset, which also counts as
                // the top.
                offset.current = event.nativeEvent.contentOffset.y;
              }}
            >
              <EditorChoiceGroup>
                {Array.from({ length: 30 }, (_, index) => (
                  <EditorChoiceRow
                    key={index}
                    label={`السورة ${index + 1}`}
                    selected={chosen === index}
                    onPress={() => setChosen(index)}
                  />
                ))}
              </EditorChoiceGroup>
            </ScrollView>
          </GestureDetector>
        </>
      )}
    </SwipeDismissableDialog>
  );
}
