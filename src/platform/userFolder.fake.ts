import type { UserFolder } from "./userFolder";

/** The folder that the user picks next, with the pieces written into each of its files. */
export const userFolder = {
  isPicked: true,
  failWrites: null as Error | null,
  files: new Map<string, Uint8Array[]>(),
};

export async function pickUserFolder(): Promise<UserFolder | null> {
  if (!userFolder.isPicked) return null;
  return {
    kind: "picked",
    async createFile(name) {
      const pieces: Uint8Array[] = [];
      userFolder.files.set(name, pieces);
      return {
        name,
        async write(bytes) {
          if (userFolder.failWrites) throw userFolder.failWrites;
          pieces.push(bytes);
        },
        close: async () => undefined,
        abort: async () => void userFolder.files.delete(name),
      };
    },
  };
}
