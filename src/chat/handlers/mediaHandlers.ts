/*
 * Carries out the commands for sounds, the radio and guided content, in three groups of handlers
 * that `createMediaHandlers` joins into one map. Each handler reads its store through `get()` when
 * it is called, so state that changed since the plan was made is seen. Revisions hold only what
 * the command depends on, and `run` checks its arguments before it acts. The detail of a success
 * tells how far it went: "requested" stands for a start that was asked for, "opened" for a page
 * that was shown.
 */
import { UNAVAILABLE } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { rememberedFor } from "@/core/state/rememberedFor";
import { type GuidedContentItem, isContentAvailable, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import type { CatalogView } from "@/guided/guidedViews";
import { isRadioActive, type QuranRadioContext } from "@/sound/radio/quranRadio";
import { check, done, FAILED, revisionOf, unavailable } from "./handlerRules";
import { showPage } from "./showPage";
import { untilHolds } from "./untilHolds";

/**
 * Marks a target given by its name instead of its id: `name:rain` is searched for as `rain`.
 */
const BY_NAME = "name:";

/** What the user could open too. */
export const playableContent = rememberedFor((catalog: CatalogView["catalog"]): GuidedContentItem[] =>
  catalog.items.filter((item) => isContentAvailable(catalog, item)),
);

/**
 * A radio that is missing or switched off offers no stations, and `radio.play` then refuses every
 * id.
 */
export const offeredStations = (radio: QuranRadioContext | null) => (radio?.enabled ? radio.stations : []);

export function createMediaHandlers(stores: BridgeStores): HandlersOf<"audio" | "radio" | "content"> {
  return { ...createSoundHandlers(stores), ...createRadioHandlers(stores), ...createContentHandlers(stores) };
}

function createSoundHandlers({ audio }: BridgeStores): HandlersOf<"audio"> {
  const isOn = (id: string) => audio.get().activeSounds[id] === true;
  // Without an issue the store's own empty answer is returned. `run` depends on that being null or
  // undefined, as its `??` goes on to the selection only then.
  function obstacle(id: string, enabled: boolean, checkMix: boolean) {
    const issue = audio.get().commandSoundIssue(id, enabled, checkMix);
    return issue && unavailable(`audio_${issue}`);
  }

  return {
    "audio.select": {
      // Only the named sound counts, so a plan that switches several doesn't upset its own later
      // steps.
      revision: ({ id }) => revisionOf(audio.get().isReady, id && isOn(id)),
      targetTitle: (id) => audio.get().commandSoundTitle(id),
      resolveTarget({ id }) {
        // A sound that plays is known to him even when the sample of sounds lacks it.
        if (!id?.startsWith(BY_NAME)) return id && isOn(id) ? { id } : null;
        // The answer holds either an id, which becomes the target, or an issue, which ends the
        // command with a result.
        const found = audio.get().findCommandSound(id.slice(BY_NAME.length));
        return "id" in found ? found : { result: unavailable(`audio_${found.issue}`) };
      },
      // An earlier action of the plan may still make room in the mix.
      preflight: ({ id, enabled }, index) => obstacle(id ?? "", enabled === true, index === 0),
      // The mix is checked here whatever the action's place in the plan, unlike in `preflight`:
      // the earlier actions have had their turn by now.
      async run({ id, enabled }) {
        // Compared with null, because `enabled: false` is a valid order to switch the sound off.
        check(id && enabled != null);
        return (
          obstacle(id, enabled, true) ??
          ((await audio.get().selectSound(id, enabled)) ? done("selected") : UNAVAILABLE)
        );
      },
    },
    "audio.volume": {
      revision: () => revisionOf(audio.get().isReady, audio.get().commandSnapshot().volume),
      run({ volume }) {
        check(volume != null);
        if (!audio.get().isReady) return UNAVAILABLE;
        // The command counts in percent and the store in fractions: 40 becomes 0.4. A volume of 0
        // passes the check above and is applied.
        audio.get().changeVolume(volume / 100);
        return done("applied");
      },
    },
    "audio.mute": {
      revision: () => revisionOf(audio.get().isReady, audio.get().isMuted),
      run({ enabled }) {
        check(enabled != null);
        if (!audio.get().isReady) return UNAVAILABLE;
        audio.get().setMuted(enabled);
        return done("applied");
      },
    },
  };
}

function createRadioHandlers({ radio }: BridgeStores): HandlersOf<"radio"> {
  const findStation = (id: unknown) => offeredStations(radio.get()).find((station) => station.id === id);
  /** Not the phase: a call with him interrupts the radio, and its end lets it go on. */
  function chosenId(): string | null {
    const snapshot = radio.get()?.snapshot;
    return snapshot && isRadioActive(snapshot) ? (snapshot.station?.id ?? null) : null;
  }

  return {
    "radio.play": {
      // Changes when the station is no longer offered, or when another one is chosen in the
      // meantime.
      revision: ({ id }) => revisionOf(findStation(id) !== undefined, chosenId()),
      targetTitle: (id) => findStation(id)?.title,
      async run({ id }) {
        check(id && findStation(id));
        radio.get()?.play(id);
        // The radio fetches its stations first, and keeps silent about a start that it gives up.
        await untilHolds(radio, () => radio.get()?.pendingId !== id);
        // The wait ends both for a start that worked and for one that was given up; the chosen
        // station tells which it was.
        return chosenId() === id ? done("requested") : UNAVAILABLE;
      },
    },
    "radio.stop": {
      revision: () => revisionOf(chosenId()),
      run() {
        // With no radio there is nothing to stop, and that too is answered as applied.
        radio.get()?.stop();
        return done("applied");
      },
    },
  };
}

function createContentHandlers(stores: BridgeStores): HandlersOf<"content"> {
  // Searches the playable items only, so content that isn't available is refused like an unknown
  // id.
  const find = (id: unknown) => playableContent(stores.content.get().catalog).find((item) => item.id === id);
  return {
    "content.play": {
      revision: ({ id }) => revisionOf(find(id)?.revision),
      targetTitle: (id) => find(id)?.title,
      async run({ id }) {
        const item = find(id);
        const playback = stores.playback.get();
        check(item && playback);
        // A film or a text has only its page.
        if (mediaTypeOf(item) !== "audio") {
          const isOpen = showPage({ pathname: "/content-player", params: { contentId: item.id } });
          return isOpen ? done("opened") : UNAVAILABLE;
        }
        // `playItem` would pause it.
        const isUnderWay = playback.selectedId === item.id && (playback.isPlaying || playback.isPlayPending);
        // An item that plays or is about to play is answered at once, and `playItem` isn't called.
        // A false answer from `playItem` becomes a failure.
        return isUnderWay || (await playback.playItem(item.id)) ? done("requested") : FAILED;
      },
    },
  };
}
