import { createActiveSounds, createInactiveSounds } from "@/sound/library/activeSounds";
import { isAvailable, type MixChanges, type MixerParts } from "./mixChanges";

/** Sounds that join the mix once they are downloaded, if it is still the same. */
export function createAwaitedSounds({ state, library, output, keeper }: MixerParts, changes: MixChanges) {
  let awaited: { revision: number; presetId: string | null; ids: readonly string[] } | null = null;
  let isFetching = false;

  /** `presetId`: what the mix is when all of them have come. */
  function add(ids: readonly string[], presetId: string | null) {
    const revision = changes.getRevision();
    const waiting = awaited?.revision === revision ? awaited.ids : [];
    awaited = { revision, presetId, ids: [...new Set([...waiting, ...ids])] };
  }

  /** Without a word to the user, who did not ask for it just now. */
  async function fetch(): Promise<void> {
    if (!awaited || isFetching || !changes.isRunning()) return;
    const own = awaited;
    const listed = changes.listIds();
    const ids = own.ids.filter((id) => listed.includes(id));
    if (!changes.isCurrent(own.revision) || ids.length === 0) {
      awaited = null;
      return;
    }
    isFetching = true;
    const outcomes = await Promise.all(ids.map(library.ensureAvailable));
    isFetching = false;
    if (awaited !== own) return fetch();
    const arrived = ids.filter((_id, index) => isAvailable(outcomes[index]!));
    if (!changes.isCurrent(own.revision) || arrived.length === 0) return;

    const waiting = ids.filter((id) => !arrived.includes(id));
    awaited = waiting.length > 0 ? { ...own, ids: waiting } : null;
    const activeSounds = { ...state.get().activeSounds, ...createActiveSounds(arrived) };
    const mix = awaited ? { activeSounds } : { activeSounds, activePresetId: own.presetId };
    if (changes.play(mix)) void keeper.save();
  }

  return {
    add,
    fetch,
    /** None once the user has chosen another mix. */
    getIds: () => (awaited?.revision === changes.getRevision() ? awaited.ids : []),
    /** Sounds whose files are lost are fetched again and return; those that the server has dropped are off. */
    replaceMissing(missing: readonly string[]) {
      const { activeSounds, activePresetId } = state.get();
      missing.forEach(output.players.release);
      const off = missing.filter((id) => activeSounds[id]);
      if (off.length > 0) {
        const listed = changes.listIds();
        const returning = off.filter((id) => listed.includes(id));
        const presetId = returning.length === off.length ? activePresetId : null;
        if (returning.length > 0) add(returning, presetId);
        state.change({
          activeSounds: { ...activeSounds, ...createInactiveSounds(off) },
          activePresetId: presetId,
        });
      }
      void fetch();
    },
  };
}
