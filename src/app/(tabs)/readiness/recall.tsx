export { RecallScreen as default } from "@/readiness/entry";
