/*
 * Lays out the parts of the chat in a fixed conversation, each in several of its states. The
 * component holds no state of its own: the constants above it supply texts, options and questions,
 * and nearly all callbacks do nothing, so a press changes only what a part keeps to itself. The
 * sheet's colour is read from the theme once and handed to the container and to both headers, so
 * that they match in light and dark. Cards and receipts appear as footers of a message as well as
 * on their own.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AttachmentTray } from "@/chat/attachments/AttachmentTray";
import { ActionPill } from "@/chat/look/ActionPill";
import { chatTones } from "@/chat/look/chatTones";
import { Chip } from "@/chat/look/Chip";
import { SendButton } from "@/chat/look/SendButton";
import { WYLA_CHAT_HEADER_HEIGHT, WylaChatHeader } from "@/chat/look/WylaChatHeader";
import { WylaFace } from "@/chat/look/WylaFace";
import { WylaHead } from "@/chat/look/WylaHead";
import { ActionReceipt } from "@/chat/messages/ActionReceipt";
import { ChoiceCard } from "@/chat/messages/ChoiceCard";
import { UserMessage } from "@/chat/messages/UserMessage";
import { WylaMessage } from "@/chat/messages/WylaMessage";
import { WylaThinking } from "@/chat/messages/WylaThinking";
import { WylaQuizCard } from "@/chat/quiz/WylaQuizCard";

/**
 * Raw, because the formulas are full of backslashes: in a plain template `\times` would begin with
 * a tab and `\frac` with a form feed. Raw text still honours `${`, so a formula must not open with
 * a brace directly after its dollar sign. The lines mix Arabic with Latin words, negative numbers,
 * ranges, times and powers written both inside and outside dollar signs, which exercises reading
 * direction and formula parsing together.
 */
const LESSON = String.raw`## قانون نيوتن الثاني
**القوة** تساوي الكتلة في التسارع، أي $F = m \cdot a$، ووحدتها Newton (N).
Newton هو أول من صاغه سنة 1687.

1. اكتب المعادلة $x^2 + 1 = 0$ ثم انقل الحد الثابت إلى الطرف الآخر وانتبه إلى إشارته.
2. الناتج -5 تقريبًا، والمدى 10-20.
3. فكّ القوس (a+b)^2 ثم احسب $\frac{\sqrt{2}}{2}$.

- الماء H_2O وأيون الكالسيوم Ca^{2+} والقوى x^4 وy^{10} و$10^{-3}$
- ادرس وEnglish في 5:00-6:30 بلغة C++
- الزاوية $\theta = 30^\circ$ والجذر $\sqrt{x+1}$

السرعة هي $v = v_0 + a \times t = 2 + 3 \times 4$ تقريبًا.
$$\int_{0}^{\infty} e^{-x} dx \approx \sum_{i=1}^{n} \alpha_i \leq \pi$$
Energy is conserved in a closed system.
`;
/**
 * An ordinary string, unlike the lesson, since here `\n` and `\t` must become real line breaks and
 * a real tab: the fence has to stand on its own line and the `print` line has to be indented. The
 * Arabic comment puts right-to-left text inside code.
 */
const CODE =
  "استعمل `a[i] = b[j]` هكذا:\n```py\nfor i in range(3):\n\tprint(i * 2 if i else -1)  # اطبع\n```";

/**
 * The keys identify the choices: the answered card below passes "0" and so marks the 25 minute
 * option. The second label is long enough to test wrapping, and the third has no price and starts
 * with a minus sign.
 */
const OPTIONS = [
  { key: "0", label: "25 دقيقة من Unit 3", price: "مجانًا" },
  { key: "1", label: "جلسة طويلة أراجع فيها الفصل كله ثم أحل تمارينه", price: "مجانًا" },
  { key: "2", label: "-3" },
];
/**
 * `correct` is an index into `choices`, counted from 0. For x + 5 = 2 the answer is x = -3, which
 * is entry 0; for the unit of force it is entry 1, Newton. Reordering the choices means changing
 * the index too.
 */
const QUESTIONS = [
  {
    question: "ما حل المعادلة x + 5 = 2؟",
    choices: ["-3", "3.14", "x = 7", "لا حل لها"],
    correct: 0,
    reason: "الإجابة الصحيحة: نطرح 5 من الطرفين فيبقى x = -3.",
  },
  { question: "ما وحدة القوة؟", choices: ["Joule", "Newton"], correct: 1, reason: "" },
];
/**
 * Offered to the quiz card as places for saving. The save callback given beside them resolves to
 * the number of cards it received, so the card sees every one of them counted as saved, though
 * nothing is stored.
 */
const PLACES = [
  { id: "math", title: "الرياضيات" },
  { id: "physics", title: "الفيزياء" },
];

/**
 * Stands in for the callbacks whose effect does not matter here.
 */
function nothing() {}

export function Chat() {
  const theme = useTheme();
  // The one tone taken from the chat's palette. Giving a header another background would show it
  // as a separate strip on the sheet.
  const { sheet } = chatTones(theme);
  return (
    <View style={[styles.sheet, { backgroundColor: sheet }]}>
      <WylaChatHeader
        background={sheet}
        menu={<Icon size={20} source="dots-horizontal" />}
        onClose={nothing}
        state="listening"
        status="يسمعك"
        statusLive
      />
      <UserMessage text="Newton ماذا قال عن F = ma ؟ والناتج -٥" />
      <WylaMessage onCopy={nothing} onHold={nothing} text={LESSON} />
      <UserMessage text="How do I loop?" />
      <WylaMessage text={CODE} />
      <WylaThinking slow={false} />
      <View style={styles.small}>
        <WylaChatHeader background={sheet} closeKind="collapse" onClose={nothing} state="idle" />
      </View>
      <AttachmentTray
        attachment={{ kind: "pdf", name: "ملخص Unit 3 - الفصل الثالث من كتاب الفيزياء للصف الثالث.pdf" }}
        intents={[{ key: "cards", label: "اصنع بطاقات", price: "5 نقاط" }]}
        onIntent={nothing}
        onRemove={nothing}
      />
      <AttachmentTray attachment={{ kind: "youtube" }} intents={[]} onIntent={nothing} onRemove={nothing} />
      <View style={styles.row}>
        {(["idle", "thinking", "writing", "speaking", "glad", "listening"] as const).map((state) => (
          <WylaHead key={state} size={40} state={state} />
        ))}
      </View>
      <View style={styles.row}>
        <WylaFace inputLevel={0.2} size={104} state="listening" />
        <WylaFace size={104} state="thinking" />
        <WylaFace size={48} state="speaking" troubled />
      </View>
      <View style={styles.row}>
        <SendButton disabled={false} label="أرسل" onPress={nothing} />
        <SendButton disabled label="أرسل" onPress={nothing} />
        <SendButton blocked disabled label="أرسل" onPress={nothing} />
        <ActionPill disabled={false} label="اصنع" loading onPress={nothing} />
        <ActionPill disabled label="اصنع" onPress={nothing} />
        <Chip icon="camera-outline" label="سؤال بصورة" onPress={nothing} />
        <Chip disabled label="اشرح أكثر" onPress={nothing} />
        <Chip icon="cards-outline" label="12 بطاقة" onPress={nothing} />
      </View>
      <WylaMessage
        footer={
          <>
            <ChoiceCard
              onChoose={nothing}
              onDismiss={nothing}
              onWriteOwn={nothing}
              options={OPTIONS}
              question="كم تريد أن تدرس؟"
            />
            <ChoiceCard answeredKey="0" onChoose={nothing} options={OPTIONS} question="كم تريد أن تدرس؟" />
            <ActionReceipt
              detail="غدًا 9:00"
              line="أضفتُ نية «مراجعة Unit 3»"
              onUndo={nothing}
              onView={nothing}
              viewLabel="افتح الخطة"
            />
          </>
        }
        text="لنرتّب يومك."
      />
      <ActionReceipt line="أضفتُ عادتين" lines={["القراءة", "المشي 20 دقيقة"]} undone />
      <ActionReceipt busy line="أوقفتُ الجلسة مؤقتًا" onUndo={nothing} />
      <WylaMessage
        footer={
          <WylaQuizCard
            onAsk={nothing}
            onSaveCards={async (cards) => cards.length}
            places={PLACES}
            questions={QUESTIONS}
          />
        }
        text="لنرَ ما بقي في ذاكرتك."
      />
    </View>
  );
}

/**
 * The negative margin of 20 undoes the page's own padding, so the sheet reaches both edges.
 * `paddingTop` overrides the general 16 at the top and keeps the header's height plus 20 free
 * above the first message. `small` gives the second header a box of exactly one header's height in
 * the middle of the conversation, so the two must go on using the same constant.
 */
const styles = StyleSheet.create({
  sheet: { gap: 12, marginHorizontal: -20, padding: 16, paddingTop: WYLA_CHAT_HEADER_HEIGHT + 20 },
  small: { height: WYLA_CHAT_HEADER_HEIGHT },
  row: { alignItems: "center", columnGap: 8, flexDirection: "row-reverse", flexWrap: "wrap" },
});
