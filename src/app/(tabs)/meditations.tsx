import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/guided/entry"), "MeditationsScreen", "scene");
