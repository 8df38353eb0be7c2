/*
 * Keeps one player of the mix on the lock screen and carries what happens to it over to the
 * others. Changes of the mix, the recitation or the app's activity lead to `update`, which picks
 * the owner; the owner's own status reaches `followOwner`. A pause from outside is noted in the
 * mixer's state.
 */
import { appStrings } from "@/core/texts/appStrings";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { AudioPlayer } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";
import { soundPresets } from "@/sound/library/soundPresets";
import { isRecitationActive, subscribeRecitationPolicy } from "@/sound/session/recitationPolicy";
import { isTimerAlarmHoldingAudio } from "@/sound/session/timerAlarmAudio";
import type { AmbientMixer } from "./ambientMixer";

interface Owner {
  id: string;
  player: AudioPlayer;
  title: string;
  unsubscribe: () => void;
}

/** The lock screen shows one player; the first sound of the mix stands for all of them. */
export function followOnLockScreen({ state, library, output }: AmbientMixer): () => void {
  const { players } = output;
  let owner: Owner | null = null;

  function getActiveSounds() {
    const { activeSounds } = state.get();
    // The order is the library's, so the owner doesn't depend on which sound was turned on first.
    return library.state.get().sounds.filter(({ id }) => activeSounds[id]);
  }

  function getTitle(): string {
    const { activePresetId } = state.get();
    const preset = soundPresets.find(({ id }) => id === activePresetId);
    return (
      preset?.title ??
      getActiveSounds()
        .map(({ title }) => title)
        .join(" · ")
    );
  }

  function update() {
    const isQuiet = isRecitationActive() || state.get().isMuted || output.isHeldSilent();
    const id = isQuiet ? undefined : getActiveSounds()[0]?.id;
    const player = id === undefined ? null : players.get(id);
    if (!id || !player) return release();
    // Quiet ends the ownership at any time, but a new owner or title has to wait until the app is
    // active again.
    if (getAppActivity() !== "active") return;

    const title = getTitle();
    if (owner?.player === player) {
      if (owner.title === title) return;
      owner.title = title;
      return void show(player, title, "update lock-screen metadata");
    }
    release();
    // After a failure there is no owner, so the next `update` tries again.
    if (!show(player, title, "activate lock-screen controls")) return hide(player);
    owner = { id, player, title, unsubscribe: player.subscribe(followOwner) };
  }

  function release() {
    if (!owner) return;
    // Unsubscribed first, so that nothing the player reports while its controls go is passed on to
    // the other sounds.
    owner.unsubscribe();
    hide(owner.player);
    owner = null;
  }

  /** The controls reach only the owner; the other sounds do as it does. */
  function followOwner({ phase, systemPause, waitsForTouch }: AudioStatus) {
    // What the mixer does itself is not meant here.
    if (!owner || !players.isStarted(owner.id) || waitsForTouch) return;
    const others = getActiveSounds().filter(({ id }) => id !== owner?.id && players.isStarted(id));
    if (phase === "playing") {
      for (const { id } of others) players.get(id)?.play();
      state.change({ isPausedOutside: false });
    } else if (phase === "paused") {
      for (const { id } of others) players.get(id)?.pause();
      // Pauses by the system, a recitation or an alarm end by themselves; only the user's own may
      // keep the mix silent.
      const isByUser = !systemPause && !isRecitationActive() && !isTimerAlarmHoldingAudio();
      if (isByUser && getAppActivity() !== "active") state.change({ isPausedOutside: true });
    }
  }

  const subscriptions = [
    state.subscribe(update),
    subscribeRecitationPolicy(update),
    onAppActivityChange(update),
  ];
  return () => {
    for (const unsubscribe of subscriptions) unsubscribe();
    release();
  };
}

function show(player: AudioPlayer, title: string, action: string): boolean {
  return attempt(action, () => player.setLockScreen({ title, artist: appStrings.app.name, isLive: true }));
}

function hide(player: AudioPlayer): void {
  attempt("release lock-screen controls", () => player.setLockScreen(null));
}

/**
 * Trouble with the lock screen is logged and answered with false, so it can't interrupt the
 * sounds.
 */
function attempt(action: string, change: () => void): boolean {
  try {
    change();
    return true;
  } catch (error) {
    console.warn(`[audio] Failed to ${action}.`, error);
    return false;
  }
}
