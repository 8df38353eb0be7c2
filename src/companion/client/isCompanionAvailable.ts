import { backendBase } from "@/core/requests/backendBase";

/** Without his service, no button or menu entry leads to him. */
export function isCompanionAvailable(): boolean {
  return backendBase() !== null;
}
