/*
 * Holds lesson progress in a signal and mirrors every change to storage. `load` must succeed once
 * before anything may change, so the empty starting map can't overwrite stored progress. After
 * that both a single change and a restored backup go through `save`, which publishes the new map
 * first and writes it second, so the screen doesn't wait for the disk. A failed write leaves the
 * new map in memory and raises `saveFailed`.
 */
import { createShared } from "@/core/async/shared";
import { changeFields, createSignal } from "@/core/state/signal";
import { createStrictRecord } from "@/core/storage/record";
import {
  type LearningProgress,
  type LessonProgress,
  mergeLearningProgress,
  parseLearningProgress,
  parseLearningProgressBackup,
  type ProgressMap,
  toLearningProgress,
} from "./learningProgress";

export const LEARNING_PROGRESS_KEY = "@vererazu/learning-progress-v1";

export interface Learning {
  progress: ProgressMap;
  /** Until then changes are ignored and backups refused. */
  ready: boolean;
  /** The last write failed, or the first read. */
  saveFailed: boolean;
  visitLesson(lessonId: string): void;
  setLessonCompleted(lessonId: string, completed: boolean): void;
  retrySave(): void;
  createLearningBackup(): Promise<LearningProgress>;
  /** Adds only the lessons of which the device knows nothing. */
  restoreLearningBackup(part: unknown): Promise<void>;
}

export function createLearningStore(now = () => Date.now()) {
  const record = createStrictRecord<ProgressMap>({
    key: LEARNING_PROGRESS_KEY,
    invalidCode: "Invalid learning progress",
    isInBackup: true,
    empty: () => new Map(),
    parse: parseLearningProgress,
    serialize: toLearningProgress,
  });
  // The newest write, so that a backup can wait for it.
  let lastWrite: Promise<void> = Promise.resolve();

  const learning = createSignal<Learning>({
    progress: new Map(),
    ready: false,
    saveFailed: false,
    visitLesson: (lessonId) => changeLesson(lessonId, { lastOpenedAt: now() }),
    setLessonCompleted: (lessonId, completed) => changeLesson(lessonId, { completed }),
    // Before the first successful read the failure was a read, so it reads again; afterwards it
    // writes the current map once more.
    retrySave: () => (learning.get().ready ? saveQuietly(learning.get().progress) : void load()),
    createLearningBackup,
    restoreLearningBackup,
  });

  const load = createShared(() =>
    record.read().then(
      (progress) => changeFields(learning, { progress, ready: true, saveFailed: false }),
      () => changeFields(learning, { saveFailed: true }),
    ),
  );

  async function save(progress: ProgressMap) {
    changeFields(learning, { progress });
    try {
      await record.write(progress);
    } catch (error) {
      changeFields(learning, { saveFailed: true });
      throw error;
    }
    // With two writes under way, the older one must not clear a failure that belongs to the newer
    // map. Comparing identity is enough, because `changeLesson` builds a new map each time.
    if (learning.get().progress === progress) changeFields(learning, { saveFailed: false });
  }

  function saveQuietly(progress: ProgressMap) {
    lastWrite = save(progress).catch(() => undefined);
  }

  function changeLesson(lessonId: string, change: Partial<LessonProgress>) {
    const { progress, ready } = learning.get();
    if (!ready) return;
    // Later spreads win: stored { completed: true, lastOpenedAt: 5 } visited at 9 keeps
    // `completed` and becomes 9; an unknown lesson starts uncompleted.
    const entry = { completed: false, lastOpenedAt: 0, ...progress.get(lessonId), ...change };
    saveQuietly(new Map(progress).set(lessonId, entry));
  }

  async function createLearningBackup() {
    if (!learning.get().ready) throw new Error("Learning progress not ready");
    await lastWrite;
    // The parser that guards a restore also checks the backup, so one that couldn't be read back
    // is refused here.
    const part = parseLearningProgressBackup(toLearningProgress(learning.get().progress));
    if (!part) throw new Error("Invalid learning progress");
    return part;
  }

  async function restoreLearningBackup(sent: unknown) {
    const { progress, ready } = learning.get();
    const part = parseLearningProgressBackup(sent);
    if (!ready || !part) throw new Error("Learning progress not ready or invalid");
    const merged = mergeLearningProgress(progress, new Map(Object.entries(part.lessons)));
    // Checked before `save`, so a merge that is refused changes neither memory nor storage.
    if (!parseLearningProgressBackup(toLearningProgress(merged)))
      throw new Error("Learning progress capacity exceeded");
    lastWrite = save(merged);
    await lastWrite;
  }

  return { learning, load };
}
