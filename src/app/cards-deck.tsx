import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/cards/screens"), "DeckScreen");
