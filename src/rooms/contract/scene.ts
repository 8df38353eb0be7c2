/*
 * Reads the scene behind a room, either as a reference that may be missing or as a full entry of
 * the library.
 */
import { imageUrl, sceneColor, sceneId } from "./checks";
import { fail, fieldsOf, maybe, record, text } from "./readers";

export interface SceneRef {
  color: string | null;
  id: string;
  imageUrl: string | null;
}

const readLook = record({ imageUrl: maybe(imageUrl), color: maybe(sceneColor) });

export function parseSceneRef(value: unknown, path = "scene"): SceneRef | null {
  if (value == null) return null;
  const look = readLook(value, path);
  // A picture needs a colour with it, while a colour alone will do. The id is read last, so this
  // failure comes before a bad id.
  if (look.imageUrl !== null && look.color === null) fail(`${path}.color`);
  return { ...look, id: sceneId(fieldsOf(value, path).id, `${path}.id`) };
}

export const parseLibraryScene = record({
  name: text(60, { test: (name) => name.trim().length >= 2 }),
  color: sceneColor,
  id: sceneId,
  imageUrl,
});
