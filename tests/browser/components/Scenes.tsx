/*
 * Opens the onboarding scenes one at a time, either from the page's address or from a list of
 * buttons, and writes down what each scene reports. A table maps a name to a label and a
 * component, and the chosen component fills the screen through a portal. Every scene gets the same
 * tell function, whose words are collected in order and printed as text, where a test can read
 * them. The intention is read from the address once, when the module loads, and shared by the
 * scenes that show one.
 */
import { type ReactNode, useState } from "react";
import { Image, ScrollView, StyleSheet, Text, View } from "react-native";
import { Button, Portal } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { CardsDemo } from "@/onboarding/demos/CardsDemo";
import { SceneCardsDemo } from "@/onboarding/demos/SceneCardsDemo";
import { SceneShieldDemo } from "@/onboarding/demos/SceneShieldDemo";
import { ShieldDemo } from "@/onboarding/demos/ShieldDemo";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { IntentionTicket } from "@/onboarding/scenes/IntentionTicket";
import { ScenePlanReady } from "@/onboarding/scenes/ScenePlanReady";
import { SceneReminder } from "@/onboarding/scenes/SceneReminder";
import { SceneWeekImpact } from "@/onboarding/scenes/SceneWeekImpact";
import { SproutInterlude } from "@/onboarding/story/SproutInterlude";
import { StoryOpening } from "@/onboarding/story/StoryOpening";
import ground from "@assets/images/onboarding-conversation-ground.jpg";

const texts = appStrings.onboarding;

/** `?section=scenes&scene=week&intention=…` opens one at once. */
const address = new URLSearchParams(window.location.search);
/**
 * The fallback applies only when the parameter is missing. An empty one, as in `intention=`, is
 * kept as an empty string.
 */
const intention = address.get("intention") ?? texts.intention.ready.study[0]!;
const PRESET = {
  question: "ما اسم العملية التي يصنع بها النبات غذاءه من ضوء الشمس؟",
  answer: "البناء الضوئي في البلاستيدات الخضراء",
  label: "من أحياء الصف الثالث",
};

/** Notes what a scene told its caller, for the journeys to read. */
type Tell = (what: string) => void;

/**
 * The keys are the names used in the address. Story, Lock and Plan can stand here before their
 * declarations because function declarations are hoisted. The file and card entries share one
 * component and differ only in the preset.
 */
const scenes: Record<string, { label: string; Scene(props: { tell: Tell }): ReactNode }> = {
  story: { label: "القصة", Scene: Story },
  sprout: {
    label: "البرعم",
    Scene: ({ tell }) => (
      <SproutInterlude intention={intention} onDone={() => tell("done")} soundOn={false} />
    ),
  },
  shield: { label: "القفل", Scene: Lock },
  file: { label: "الملف", Scene: ({ tell }) => <Cards tell={tell} /> },
  card: { label: "بطاقة جاهزة", Scene: ({ tell }) => <Cards preset={PRESET} tell={tell} /> },
  week: {
    label: "الأسبوع",
    Scene: ({ tell }) => (
      <Stage>
        <SceneWeekImpact intention={intention} onBloom={() => tell("bloom")} />
        <IntentionTicket intention={intention} tone="scene" />
      </Stage>
    ),
  },
  plan: { label: "الخطة والتذكير", Scene: Plan },
};

export function Scenes() {
  // Takes the address only as its starting value. A button opens a scene without changing the
  // address, so a reload returns to whatever the address names.
  const [open, setOpen] = useState(address.get("scene"));
  const [locked, setLocked] = useState(false);
  const [told, setTold] = useState<string[]>([]);
  // Builds on the earlier list instead of the rendered one, so two reports before the next render
  // are both kept.
  const tell: Tell = (what) => setTold((earlier) => [...earlier, what]);
  // No name, or a name missing from the table, gives undefined, and the list of buttons shows
  // instead.
  const Scene = scenes[open ?? ""]?.Scene;

  // Serves the shield demo beside the buttons. The shield scene keeps a lock state of its own, so
  // neither locks the other.
  function lock() {
    tell("lock");
    setLocked(true);
  }

  return (
    <>
      {Scene ? (
        <Portal>
          <View style={styles.screen}>
            <Scene tell={tell} />
          </View>
        </Portal>
      ) : (
        <>
          <CardsDemo memorize onFlip={() => tell("flip")} />
          <ShieldDemo intention={intention} locked={locked} onLock={lock} />
          {Object.entries(scenes).map(([name, { label }]) => (
            <Button key={name} mode="outlined" onPress={() => setOpen(name)}>
              {label}
            </Button>
          ))}
        </>
      )}
      <Text testID="told">{told.join(" ")}</Text>
    </>
  );
}

/** As in the conversation: on its veiled ground, in a scroller that has somewhere to scroll. */
function Stage({ children }: { children: ReactNode }) {
  // The image is absolute and comes first, so the veiled scroller is drawn over it. The content is
  // at least 130% of the scroller's height, which leaves room to scroll even under a short scene.
  return (
    <>
      <Image source={ground} style={styles.ground} />
      <ScrollView contentContainerStyle={styles.stage} style={styles.veil} testID="stage">
        {children}
      </ScrollView>
    </>
  );
}

function Story({ tell }: { tell: Tell }) {
  const [muted, setMuted] = useState(false);
  // Empty until the story first plays or pauses its sound, so the test ID goes from "music-" to
  // "music-plays" or "music-rests".
  const [music, setMusic] = useState("");
  // Kept in state without a setter so that the story gets the same object on every render. A new
  // object each time could restart effects that depend on it.
  const [sound] = useState({
    play: () => setMusic("plays"),
    pause: () => setMusic("rests"),
    duckForShot() {},
  });
  return (
    <View style={styles.fill} testID={`music-${music}`}>
      <StoryOpening
        muted={muted}
        onBeat={(beat) => tell(`beat${beat}`)}
        onDone={() => tell("done")}
        onRestore={() => tell("restore")}
        onToggleMuted={() => setMuted(!muted)}
        sound={sound}
      />
    </View>
  );
}

/**
 * Reports "lock" when the shield closes and "next" when the action after it is pressed, so the
 * order of the two can be read from the told words.
 */
function Lock({ tell }: { tell: Tell }) {
  const [locked, setLocked] = useState(false);
  return (
    <Stage>
      <SceneShieldDemo
        action={{ label: texts.protection.action, onPress: () => tell("next") }}
        honest={texts.protection.honest}
        intention={intention}
        locked={locked}
        onLock={() => {
          tell("lock");
          setLocked(true);
        }}
        soundOn={false}
      />
    </Stage>
  );
}

/**
 * Without a preset the prop is passed on as undefined. A grade is handed to tell directly, so the
 * scene's own word for it is what gets noted.
 */
function Cards({ tell, preset }: { tell: Tell; preset?: typeof PRESET }) {
  return (
    <Stage>
      <SceneCardsDemo
        onFlip={() => tell("flip")}
        onGrade={tell}
        onUpload={() => tell("upload")}
        preset={preset}
      />
    </Stage>
  );
}

/**
 * Takes no tell, so nothing is noted while this scene is open.
 */
function Plan() {
  // One of the three times offered below, so a choice is already marked at the start.
  const [time, setTime] = useState(780);
  return (
    <Stage>
      <ScenePlanReady
        lines={[texts.plan.readyAhead(4, "الخلية ووظائفها"), texts.plan.time, texts.plan.readyNone]}
        note={texts.plan.focus}
        title={texts.plan.titleOne("الأحياء")}
      />
      <SceneReminder disabled={false} onSelect={setTime} selected={time} shown times={[480, 780, 960]} />
    </Stage>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: colors.storyBase, flex: 1, overflow: "hidden" },
  fill: { flex: 1 },
  ground: { height: "100%", position: "absolute", width: "100%" },
  veil: { backgroundColor: colors.conversation[2] },
  stage: {
    alignSelf: "center",
    gap: 24,
    maxWidth: 720,
    minHeight: "130%",
    padding: 20,
    paddingTop: 120,
    width: "100%",
  },
});
