/*
 * Lays Wyla's touch zones, hint and speech bubble over home, and builds the picture of him and the
 * pot, which it publishes through `potScene.picture` for `PotPicture` to draw deeper in the scene.
 * Both layers take their geometry from one `potStand` result, so the zones lie where the drawing
 * is. The plant's signals and the garden decide whether a flower still waits to open;
 * `usePotBloomReveal` opens it, and its news goes on to `usePotLine`, which picks the one line to
 * show. The other parts of home learn of all this through the signals kept up by `usePublished`.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import { Pressable, StyleSheet } from "react-native";
import { ThemeProvider, useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { FigurePosture } from "@/companion/figure/figureInputs";
import { growthArtwork } from "@/companion/figure/growthArtwork";
import type { WylaFocusTone } from "@/companion/focus/focusCompanionSettings";
import { useFocusSmiles } from "@/companion/focus/useFocusSmiles";
import { useWylaMoves } from "@/companion/focus/useWylaMoves";
import { focusTouchDiscovery, focusTouchDiscoveryKey } from "@/companion/help/heardKeys";
import { markWylaHeard, useWylaHelpPreferences } from "@/companion/help/helpPreferences";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { CompanionSpeechBubble } from "@/companion/speech/CompanionSpeechBubble";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import type { CoverTransform } from "@/core/background/getCoverTransform";
import { clamp } from "@/core/clamp";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { companionAtmosphereTheme } from "@/core/look/companionAtmospherePalette";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { touchTarget } from "@/core/look/theme";
import { type Signal, useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { GoldenRing } from "@/garden/art/GoldenRing";
import { GrowingPlant } from "@/garden/art/GrowingPlant";
import { isBookComplete } from "@/garden/model/flowerBookEntries";
import { findPlant } from "@/garden/model/growthPlant";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useHome } from "@/home/session/useHome";
import { ConversationHalo } from "./ConversationHalo";
import { PlacedStage } from "./PlacedStage";
import type { PotPlant } from "./PotGrowth";
import { PotHint } from "./PotHint";
import { potStand, type StandRoom } from "./potStand";
import { usePotBloomReveal } from "./usePotBloomReveal";
import { usePotLine } from "./usePotLine";

const MARGIN = 16;
/** Takes back most of the gap that a bubble leaves under its tail. */
const BUBBLE_DIP = 6;
const TOUCH_HINTS = { wyla: appStrings.wylaHelp.talkHint, pot: growthStrings.touchDiscovery };

interface Props {
  transform: CoverTransform;
  /**
   * Without it he is still placed while `quiet.isShown` holds, but nothing cuts the touch zones
   * and the bubble never counts as covering the rounds.
   */
  room: StandRoom | null;
  isOnIslet: boolean;
  plant: PotPlant;
  voice: CompanionVoice;
  tone: WylaFocusTone;
  /**
   * Called for a touch that has nothing of its own to answer with: his while `chat.focusTouch` is
   * off, the pot's while nothing grows in it.
   */
  onIdlePress(): void;
}

/** His touches and his words, over the whole of home; his picture is handed down into the scene. */
export function WylaByThePot({ transform, room, isOnIslet, plant, voice, tone, onIdlePress }: Props) {
  const { timer, quiet, isFocused, potScene, draft, finale, reduceMotion } = useHome();
  const chat = useSmartWyla();
  const insets = useSafeAreaInsets();
  const powerSaving = usePowerSaving();
  const theme = useTheme();
  const stage = useSignal(plant, (now) => now.stage);
  const plantId = useSignal(plant, (now) => now.plantId);
  const prepareLook = useSignal(plant, (now) => now.prepareLook);
  const plants = useGrowthStore(({ state }) => state.plants);
  const unseen = useGrowthStore(({ state }) => state.unseen);
  const potId = stage === null ? null : plantId;
  const flower = potId === null ? undefined : findPlant(plants, potId);
  // Between the round's end and its flower there is no forecast, and without one the loaded frames are lost.
  const [forecast, setForecast] = useState({ plantId, look: prepareLook });
  // Setting state during render is fine here because the condition is false on the next pass. A
  // new plant replaces the forecast even with no look; the same plant replaces it only with a look
  // that is there. So when `prepareLook` goes from A to undefined under one `plantId`, A is kept.
  if (forecast.plantId !== plantId || (prepareLook && forecast.look !== prepareLook)) {
    setForecast({ plantId, look: prepareLook });
  }

  const [isPresented, setPresented] = useState(false);
  const [posture, setPosture] = useState<FigurePosture | null>(null);
  const isSummaryOpen = useIsSummaryOpen();
  const isUncovered = useIsTopOverlayScope(null) && !isSummaryOpen;
  // `isSeen` stays true under a dialog or the summary, so a line can go on there; `watching` adds
  // that nothing lies over home, and only then may a flower open.
  const isSeen = useAppActive() && isFocused && quiet.isShown && isPresented;
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);

  // The last species brings the ring only once it has opened.
  const hasGoldenRing = isBookComplete(
    unseen.length > 0 ? plants.filter(({ id }) => !unseen.includes(id)) : plants,
  );
  // Turns false once `bloom.finish` has marked the flower as seen in the garden's store.
  const waiting = flower !== undefined && unseen.includes(flower.id);
  const watching = isSeen && isUncovered;
  // Without motion the flower simply stands there, and nothing has to wait for it.
  const canWatch = watching && !reduceMotion;
  // What `watch` returns serves as the effect's cleanup, so it runs as soon as `canWatch` turns
  // false or the view goes.
  useEffect(() => (canWatch ? finale.watch() : undefined), [canWatch, finale]);
  const isFinale = useSignal(finale.timer, Boolean);
  const bloom = usePotBloomReveal({ waiting, watching, roundId: potId, flower, garden: { plants, unseen } });
  // News is only held back while the summary is near, not cleared, so it can still be told
  // afterwards.
  const { line, answerAboutPlant, silence } = usePotLine({
    voice,
    tone,
    plant,
    bloom,
    isSeen,
    isBloomComing: waiting,
    isSummaryNear: isFinale || isSummaryOpen,
  });
  // The timer tells of its plant only after the first frame.
  usePublished(potScene.potId, plantId === null ? undefined : potId, undefined);
  usePublished(potScene.isSpeaking, line !== null, false);
  const [bubbleTop, setBubbleTop] = useState(Infinity);
  // `bubbleTop` starts at Infinity, so a bubble not yet placed covers nothing, and it keeps its
  // last value after a line ends, which is why `line` is checked too. With `room.top` at 424, a
  // bubble placed at 400 covers the rounds and one at 430 does not.
  usePublished(potScene.coversRounds, line !== null && room !== null && bubbleTop < room.top, false);
  const teller = waiting && watching ? "showing" : "near";
  usePublished(potScene.bloom, isPresented ? teller : "absent", "absent");

  // A paused round still counts; the places that care about the pause check `timer.status` as
  // well.
  const isInRound = timer.phase === "focus" && timer.status !== "idle";
  const smiles = useFocusSmiles({
    ready: watching && posture !== "moving",
    seen: isSeen,
    inSession: timer.isCycleInProgress,
    roundId: plantId,
    starting: useSignal(plant, (now) => now.isStarting),
    talking: voice.speaking,
    bloomComing: waiting,
  });
  const hasBloomed = stage === 4;
  // Runs when stage 4 is reached, and would run again if `smiles.finished` changed its identity.
  useEffect(() => (hasBloomed ? smiles.finished() : undefined), [hasBloomed, smiles.finished]);
  const move = useWylaMoves({ active: isSeen, thinking: chat.engaged && chat.thinking, smile: smiles.smile });
  const [touches, setTouches] = useState({ figure: 0, pot: 0 });
  const isCelebrating = useSignal(potScene.meadow, (meadow) => meadow?.celebrating ?? false);
  const isStopAsked = useSignal(potScene.isStopDialogOpen);

  // The people work at a desk, and rest by a window.
  const ground = isOnIslet ? "islet" : timer.phase === "focus" ? "desk" : "sill";
  // His posture comes back from the portrait through `onPosture` and changes the stand: seated,
  // his head is lower, so he needs less shrinking to fit under the intention.
  const stand = quiet.isShown || room ? potStand(transform, room, ground, posture === "seated") : null;
  // The portrait is sized by `drawn.box`, which does not change when he ducks under the intention;
  // only `fit` does. A finished flower that still waits is drawn at stage 3, and at its real stage
  // 4 once `bloom.reveal` exists, so the opening starts from the bud. Keying the plant by `potId`
  // mounts a fresh one for each round, so no animation state passes from one plant to the next.
  const picture = stand && (
    <PlacedStage {...stand.drawn} still={reduceMotion}>
      <ConversationHalo head={stand.head} />
      <CompanionPortrait
        acknowledged={touches.figure}
        active
        attentive={chat.engaged}
        artwork={growthArtwork}
        calm={timer.phase === "focus"}
        dark={isOnIslet ? undefined : true}
        held={!isFocused}
        // He does not get up from under his own words.
        holdPosture={line !== null}
        lifting={bloom.opening || isCelebrating}
        move={move}
        onPosture={setPosture}
        onPresentationReady={setPresented}
        overlay={
          stage ? (
            <GrowingPlant
              bloomKey={bloom.reveal?.key}
              flowerId={potId ?? undefined}
              glintKey={bloom.reveal?.rare ? bloom.reveal.key : null}
              key={potId}
              // An open timer's flower stands there before the garden has it.
              look={flower?.look ?? (stage === 4 ? forecast.look : undefined)}
              onBloomEnd={bloom.finish}
              opening={bloom.opening}
              paused={isInRound && timer.status === "paused"}
              planting={stage === 1 && isInRound}
              // A bud until it can be seen to open.
              prepareLook={flower ? (waiting ? flower.look : undefined) : forecast.look}
              ring={hasGoldenRing}
              stage={waiting && !bloom.reveal ? 3 : stage}
            />
          ) : hasGoldenRing ? (
            <GoldenRing />
          ) : null
        }
        potGlance={touches.pot}
        seated
        size={stand.drawn.box.width}
        spark={powerSaving ? 0 : (stage ?? 0)}
        speaking={voice.speaking || (chat.engaged && chat.speaking)}
        turned={line !== null || isStopAsked || (isInRound && timer.status === "paused")}
        working={isInRound && !hasBloomed}
      />
    </PlacedStage>
  );
  // A null `stand` gives a null picture, which empties the place in the scene. This and the hooks
  // after it must stay above the early return, since React needs the same hooks on every render.
  usePublished(potScene.picture, picture, null);

  const { preferences, ready } = useWylaHelpPreferences();
  const isHintMoment = useSignal(plant, (now) => now.isHintMoment);
  // Each flag is the condition under which a touch there gets its own answer and is marked as
  // heard; otherwise the press ends in `onIdlePress`.
  const undiscovered = focusTouchDiscovery(preferences.heard, { wyla: chat.focusTouch, pot: stage !== null });
  if (!stand) return null;

  // The raised count is what tells the portrait of a new touch, even when the press then goes to
  // `onIdlePress`. Before the chat opens, `silence` drops the pot's answer and stops the voice, so
  // that he does not talk on into the conversation.
  function touchFigure() {
    selectionFeedback();
    setTouches({ ...touches, figure: touches.figure + 1 });
    if (!chat.focusTouch) return onIdlePress();
    markWylaHeard(focusTouchDiscoveryKey("wyla"));
    silence();
    chat.request("open");
  }

  // An empty pot hands the press on before any haptic or count. Otherwise `answerAboutPlant` reads
  // the plant at the moment of the press and ends the line that is showing.
  function touchPot() {
    if (stage === null) return onIdlePress();
    selectionFeedback();
    setTouches({ ...touches, pot: touches.pot + 1 });
    markWylaHeard(focusTouchDiscoveryKey("pot"));
    answerAboutPlant();
  }

  const { head, stage: box, scene } = stand;
  // Where he can't get out of its way, the intention still keeps its taps.
  const zonesTop = room?.intention ?? 0;
  // With the controls shown there is no room for one.
  const hinted = ready && isHintMoment && !line && !waiting && !quiet.showsControls ? undiscovered : null;
  // Zones and hint go as soon as `isSeen` does, but the bubble hangs on `line` alone: `usePotLine`
  // hides it while home is unfocused or the field is edited, and lets a bloom's line outlast a
  // stay in the background.
  return (
    // A white bubble would glare in the people's night room.
    <ThemeProvider theme={isOnIslet ? theme : companionAtmosphereTheme}>
      {isSeen && !isEditing ? (
        <>
          <Pressable
            aria-label={
              chat.focusTouch ? appStrings.smartWyla.open : appStrings.mentalExercises.companion.name
            }
            onPress={touchFigure}
            role="button"
            style={[styles.zone, below(zonesTop, stand.figure)]}
          />
          <Pressable
            aria-label={growthStrings.title}
            aria-valuetext={stage === null ? undefined : growthStrings.stage(stage)}
            onPress={touchPot}
            role="button"
            style={[styles.zone, below(zonesTop, stand.pot)]}
          />
          <PotHint
            pointsAt={hinted ?? "pot"}
            stand={stand}
            still={reduceMotion}
            text={voice.lowVolume ? wylaFocusStrings.lowVolume : hinted && TOUCH_HINTS[hinted]}
          />
        </>
      ) : null}
      {line ? (
        <CompanionSpeechBubble
          area={{ left: MARGIN, right: scene.width - MARGIN, top: insets.top + MARGIN, bottom: scene.height }}
          islet="above"
          key={line.key}
          onDone={line.done}
          onPlaced={setBubbleTop}
          speaker={{
            bodyLeft: box.left + (head.x - head.halfWidth) * box.width,
            bodyWidth: 2 * head.halfWidth * box.width,
            // Over the flower too, which is what he speaks of.
            head: Math.min(stand.figure.top, stand.pot.top) + BUBBLE_DIP,
            feet: box.top + box.height,
          }}
          transcript={line}
        />
      ) : null}
    </ThemeProvider>
  );
}

/** The part of the zone under that line, but never too little to be touched. */
function below<Zone extends { top: number; height: number }>(line: number, zone: Zone): Zone {
  // The lower edge stays where it was. For a line at 390 and a zone from 340 with height 200,
  // `cut` is 50 and the zone becomes 390 with height 150. A line above the zone cuts nothing, and
  // a zone already shorter than `touchTarget` is left whole.
  const cut = clamp(line - zone.top, 0, Math.max(0, zone.height - touchTarget));
  return { ...zone, top: zone.top + cut, height: zone.height - cut };
}

/** The signal holds `value` for as long as the view is there. */
function usePublished<T>(signal: Signal<T>, value: T, afterwards: T) {
  // Two effects, because a cleanup in the first would write `afterwards` between any two values,
  // and readers would see it flash by. The second one writes it only on unmount, or when `signal`
  // or `afterwards` itself changes. Layout effects let the other layer catch up before the frame
  // is painted.
  useLayoutEffect(() => signal.set(value), [signal, value]);
  useLayoutEffect(() => () => signal.set(afterwards), [afterwards, signal]);
}

const styles = StyleSheet.create({
  zone: { borderRadius: 24, position: "absolute" },
});
