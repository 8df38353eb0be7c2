/*
 * Leads on to the breathing exercise under readiness, with its anchor beneath.
 */
import { Redirect } from "expo-router";

export default function BreathingRedirect() {
  return <Redirect href="/readiness/breathing" withAnchor />;
}
