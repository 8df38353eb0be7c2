export { MindDumpScreen as default } from "@/readiness/entry";
