export { QuickReadinessScreen as default } from "@/readiness/entry";
