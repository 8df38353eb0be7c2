export { DisconnectScreen as default } from "@/readiness/entry";
