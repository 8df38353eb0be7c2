import { registerCommandPreparation } from "@/chat/commands/commandRegistry";

export interface Registration {
  /** Loads what the handlers need and don't have yet. */
  prepare?(): Promise<unknown>;
  remove(): void;
}

/** Handlers cost the start nothing: their code comes when the companion is first asked for something. */
export function registerOnFirstUse<Code>(
  load: () => Promise<Code>,
  register: (code: Code) => Registration,
): () => void {
  let registration: Registration | undefined;
  let isWanted = true;
  const removePreparation = registerCommandPreparation(async () => {
    const code = await load();
    if (!isWanted) return;
    registration ??= register(code);
    await registration.prepare?.();
  });
  return () => {
    isWanted = false;
    removePreparation();
    registration?.remove();
  };
}
