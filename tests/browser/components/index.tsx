/*
 * Registers the component page as the root that Expo starts.
 */
import { registerRootComponent } from "expo";
import { ComponentPage } from "./ComponentPage";

registerRootComponent(ComponentPage);
