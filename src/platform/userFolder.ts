import { Directory, FileMode } from "expo-file-system";
import { Platform } from "react-native";
import type { FileWriter } from "./files";

/** A place outside the app; what is written there belongs to the user. */
export interface UserFolder {
  /** A browser asks for no folder and puts the file among its downloads. */
  kind: "picked" | "downloads";
  /** The folder may give the file another name. `abort` deletes it. */
  createFile(name: string, mimeType: string): Promise<FileWriter & { name: string }>;
}

/** Android's and Apple's. */
const CANCELLED: unknown[] = ["ERR_PICKER_CANCELLED", "ERR_FILE_PICKING_CANCELLED"];

/** Null when the user picked none. */
export async function pickUserFolder(): Promise<UserFolder | null> {
  try {
    const folder = await Directory.pickDirectoryAsync();
    return { kind: "picked", createFile: async (name, mimeType) => createFile(folder, name, mimeType) };
  } catch (error) {
    if (CANCELLED.includes((error as { code?: unknown } | null)?.code)) return null;
    throw error;
  }
}

function createFile(folder: Directory, name: string, mimeType: string): FileWriter & { name: string } {
  // Android appends the type's own extension to a name that ends otherwise, except for this type.
  const file = folder.createFile(name, Platform.OS === "android" ? "application/octet-stream" : mimeType);
  let handle: ReturnType<typeof file.open> | undefined;
  let isComplete = false;
  return {
    // On Android the address ends with the document's id, which holds its whole path.
    name: file.name.split(/[/:]|%2F|%3A/i).at(-1)!,
    // A document of Android's opens for reading unless told otherwise.
    write: async (bytes) => (handle ??= file.open(FileMode.WriteOnly)).writeBytes(bytes),
    async close() {
      handle?.close();
      isComplete = true;
    },
    async abort() {
      if (isComplete) return;
      for (const step of [() => handle?.close(), () => file.delete()]) {
        try {
          step();
        } catch {
          // The failure that led here is the one to tell.
        }
      }
    },
  };
}
