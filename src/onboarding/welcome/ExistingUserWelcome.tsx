/*
 * Shows the full-screen welcome and ties its state machine to React. One `createWelcome`
 * controller is made on the first render; its signal drives the page name, the speech, the two
 * buttons and the panel, and presses go back to it as calls. When the controller sets an
 * `outcome`, an effect hands that to `onClose`, so the parent learns of the end through state and
 * not from a button. Hiding keeps the component mounted, which is how the step, the goals and the
 * played demos survive until it is shown again.
 */
import { StatusBar } from "expo-status-bar";
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet } from "react-native";
import { useCardsStore } from "@/cards/CardsProvider";
import { packSession } from "@/cards/packs/packSession";
import { systemClock } from "@/companion/figure/keyedTimers";
import { WYLA_SMILE_LEAD_MS } from "@/companion/figure/wylaLeadTimes";
import { type CompanionVoice, useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { useOverlayScope } from "@/core/dialogs/overlayScope";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { AppButton } from "@/core/kit/AppButton";
import { motion, touchTarget } from "@/core/look/theme";
import { readNotificationAskState } from "@/core/notifications/notificationPermission";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { OnboardingWyla } from "../figure/OnboardingWyla";
import { SPROUT_SCALE, WYLA_HEAD } from "../figure/wylaMeasures";
import { useOnboarding } from "../gate/OnboardingProvider";
import { Fade } from "../look/Fade";
import { SceneAction } from "../look/SceneAction";
import { StageChangeGuard } from "../look/StageChangeGuard";
import { trackOnboardingStep } from "../onboardingAnalytics";
import { offersReminderAsk } from "../reminder/reminderTimes";
import { useDailyReminder } from "../reminder/useDailyReminder";
import { onboardingRecordings, type RecordingId } from "../speech/onboardingRecordings";
import { useOnboardingSpeech, wylaSpeechFor } from "../speech/useOnboardingSpeech";
import { OnboardingHeader } from "../stage/OnboardingHeader";
import { OnboardingStage, useOnboardingLayout } from "../stage/OnboardingStage";
import { createWelcome, type Welcome, type WelcomeOutcome, type WelcomeState } from "./createWelcome";
import type { WelcomeContent } from "./useWelcomePlan";
import { WelcomeStep } from "./WelcomeStep";

const { welcomeBack: texts, reminder } = appStrings.onboarding;
/**
 * Made outside the component, so `move` gets the same object with the same `key` on each render.
 */
const SMILE = { id: "smile", key: 1 } as const;

interface Props {
  content: WelcomeContent;
  /** Hidden and shown again, it goes on where it was. */
  visible: boolean;
  /**
   * Gets "none" too, the outcome of leaving with neither a session nor a demo to go to.
   */
  onClose: (outcome: WelcomeOutcome) => void;
}

/** Greets, once, someone who had used the app before it had an onboarding. It covers the whole app. */
export function ExistingUserWelcome({ content, visible, onClose }: Props) {
  const { saveGoals, noteWelcomeShown } = useOnboarding();
  const { cards } = useCardsStore();
  const voice = useCompanionVoice(visible);
  const setReminder = useDailyReminder();
  // The initializer runs once, so the controller and its state last as long as the component. It
  // also holds on to the `saveGoals`, `voice.stop` and `setReminder` of the first render;
  // functions from later renders do not reach it.
  const [welcome] = useState(() =>
    createWelcome({
      clock: systemClock,
      saveGoals,
      stopVoice: voice.stop,
      // The store is read when this is called, not when the controller is made, and it is written
      // to only if the tab is off. Being async, it turns a throw into a rejection, which `finish`
      // swallows.
      showCardsTab: async () => cards.get().settings.tabEnabled || cards.get().setTabEnabled(true),
      mayAskForReminder,
      setReminder,
    }),
  );
  const state = useSignal(welcome.state);
  const { outcome } = state;
  // The ask is tested first because `demo` stays set beneath it. Otherwise a null `demo` gives
  // "welcome_hello" and the cards demo gives "welcome_cards".
  const page = state.ask ? "reminder" : `welcome_${state.demo ?? "hello"}`;

  // `WelcomeBack` passes a new `onClose` on each render. As an effect event, the latest one is
  // called without being a dependency, so a further render does not report the same outcome again.
  const close = useEffectEvent(onClose);
  // "none" is a non-empty string and closes as well; null is what keeps the welcome open. `void`
  // stops the result from being taken for a cleanup function.
  useEffect(() => void (outcome && close(outcome)), [outcome]);
  // Cancels a glance that is still waiting on its timer at unmount.
  useEffect(() => welcome.dispose, [welcome]);
  useEffect(() => (visible ? noteWelcomeShown() : undefined), [visible, noteWelcomeShown]);
  // Runs on a change of page and again when the welcome returns from being hidden, so the same
  // page can be tracked more than once.
  useEffect(() => (visible ? trackOnboardingStep(page) : undefined), [visible, page]);
  // The back action is off while the controller is busy. The controller's own `back` is refused at
  // such a time too, which also covers the header's buttons.
  useBackAction(visible && !state.busy, welcome.back, useOverlayScope(visible));

  return (
    <>
      <Fade
        accessibilityViewIsModal
        aria-modal
        inMs={motion.standard}
        outMs={motion.quick}
        role="dialog"
        style={StyleSheet.absoluteFill}
        visible={visible}
      >
        <StatusBar style="light" />
        <Greeting content={content} page={page} state={state} voice={voice} welcome={welcome} />
      </Fade>
      <StageChangeGuard stage={visible ? page : "hidden"} />
    </>
  );
}

/**
 * The two reads run side by side, as neither needs the other. With no `experiments`, or no
 * `reminderAsk` in them, the second argument is true; the value "off" alone makes it false.
 */
async function mayAskForReminder(): Promise<boolean> {
  const [permission, { experiments }] = await Promise.all([
    readNotificationAskState(),
    packSession.experiments.load(),
  ]);
  return offersReminderAsk(permission, experiments?.reminderAsk !== "off");
}

interface GreetingProps {
  content: WelcomeContent;
  page: string;
  state: WelcomeState;
  voice: CompanionVoice;
  welcome: Welcome;
}

function Greeting({ content, page, state, voice, welcome }: GreetingProps) {
  const layout = useOnboardingLayout();
  // Set by the figure itself through `onShown`; the speech hook and the bubble both depend on it.
  const [shown, setShown] = useState(false);
  const { demo, ask, busy, halo } = state;
  const greeting = content.plan.recording === "returner" ? "welcomeBackReturning" : "welcomeBackActive";
  // Nothing is spoken over the reminder, hello has its greeting, and a demo has its line only
  // after the glance. With `demo` "cards" and `seen` empty the id is null; once `playDemo` and its
  // delay have passed, `seen` is ["cards"] and the id becomes "cards".
  const id: RecordingId | null = ask ? null : !demo ? greeting : state.seen.includes(demo) ? demo : null;
  const recording = id && onboardingRecordings[id];
  // A line without a recording is refused, and its bubble then shows it whole.
  const spoken = useOnboardingSpeech({
    id: id ?? "quiet",
    recording,
    voice,
    shown,
    enabled: !busy,
    delayMs: demo ? 0 : WYLA_SMILE_LEAD_MS,
  });
  // The first goes to the scene button, which shows the loading state, and the second to the
  // button below it.
  const [main, second] = actionsOf(welcome, state, content);

  return (
    <OnboardingStage
      {...layout}
      avoidKeyboard={false}
      footer={
        <>
          <SceneAction {...main} loading={busy} />
          <AppButton contentStyle={styles.second} disabled={busy} onPress={() => second.onPress()}>
            {second.label}
          </AppButton>
        </>
      }
      grounded
      head={WYLA_HEAD}
      header={
        <OnboardingHeader
          busy={busy}
          index={demo ? 1 : 0}
          muted={voice.ready && voice.muted}
          onBack={welcome.back}
          onToggleMuted={voice.toggleMuted}
          progress={false}
          start={
            <AppButton
              compact
              disabled={busy}
              mode="contained"
              onPress={() => welcome.back()}
              style={styles.leave}
            >
              {texts.toApp}
            </AppButton>
          }
          total={2}
        />
      }
      page={page}
      speech={wylaSpeechFor({ recording, spoken, voice, shown })}
      wyla={
        <OnboardingWyla
          active
          halo={halo}
          move={SMILE}
          onShown={setShown}
          potGlance={halo?.lit}
          seeded
          size={layout.wylaWidth}
          speaking={voice.speaking}
          sproutScale={SPROUT_SCALE}
        />
      }
    >
      <WelcomeStep content={content} state={state} welcome={welcome} />
    </OnboardingStage>
  );
}

type Action = { label: string; onPress: () => void };

/**
 * Returns the main action, then the alternative. `ask` has to be tested before `demo`, because
 * `finish` opens the ask without clearing the demo; the other way round, the reminder would carry
 * the demo's buttons.
 */
function actionsOf(
  welcome: Welcome,
  { ask, demo }: WelcomeState,
  { facts, plan }: WelcomeContent,
): [Action, Action] {
  if (ask) {
    return [
      { label: reminder.action(reminder.time(ask.timeMinutes)), onPress: welcome.allowReminder },
      { label: reminder.later, onPress: welcome.remindLater },
    ];
  }
  if (demo) {
    return [
      { label: texts.tryNow, onPress: welcome.tryNow },
      { label: texts.toSession, onPress: welcome.toSession },
    ];
  }
  // `showNew` is wrapped because it needs the facts to choose a demo. The other handlers get what
  // they need from the controller's state.
  return [
    { label: texts.showNew, onPress: () => welcome.showNew(facts) },
    { label: plan.kind === "returner" ? texts.startShort : texts.startNow, onPress: welcome.startSession },
  ];
}

const styles = StyleSheet.create({ second: { minHeight: touchTarget }, leave: { paddingHorizontal: 8 } });
