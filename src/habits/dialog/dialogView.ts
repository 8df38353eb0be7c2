import type { DialogFacts } from "./dialogFacts";
import type { DialogFlow } from "./dialogFlow";

/** What the dialog's header, pages and footer are drawn from. */
export interface DialogView {
  facts: DialogFacts;
  flow: DialogFlow;
  disabled: boolean;
}
