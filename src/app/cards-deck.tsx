export { DeckScreen as default } from "@/cards/screens";
