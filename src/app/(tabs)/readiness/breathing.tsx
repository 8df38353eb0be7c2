export { ReadinessBreathingScreen as default } from "@/readiness/entry";
