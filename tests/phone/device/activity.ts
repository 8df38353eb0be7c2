/*
 * Switches the app between front and background, with `currentState` set before a listener hears
 * of it; script timers are held before the events on leaving, and released after them on
 * returning.
 */
import { holdScriptTimers, releaseScriptTimers } from "./clock";
import { createEvents } from "./events";

const events = createEvents();

export const appState = { currentState: "active", addEventListener: events.addListener };

export function leaveFront(): void {
  appState.currentState = "background";
  holdScriptTimers();
  events.emit("blur");
  events.emit("change", "background");
}

export function comeToFront(): void {
  appState.currentState = "active";
  events.emit("change", "active");
  events.emit("focus");
  releaseScriptTimers();
}
