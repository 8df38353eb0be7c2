/*
 * Starts reading the stored subjects record when a component mounts and returns what the shared
 * signal holds.
 */
import { useEffect } from "react";
import { useSignal } from "@/core/state/signal";
import { heldSubjectsRecord, readSubjectsRecord, type SubjectsRecord } from "./subjectsRecord";

/** Null until it has been read. */
export function useSubjectsRecord(): SubjectsRecord | null {
  useEffect(() => void readSubjectsRecord(), []);
  return useSignal(heldSubjectsRecord);
}
