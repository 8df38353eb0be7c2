export { RecitationScreen as default } from "@/cards/screens";
