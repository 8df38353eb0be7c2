import { useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";

/** The place in the scene where Wyla and the pot are drawn. */
export function PotPicture() {
  return useSignal(useHome().potScene.picture);
}
