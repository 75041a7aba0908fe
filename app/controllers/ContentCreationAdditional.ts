import { View } from "app/_classes/View";

/** Answers the button of an empty list that creates its first post. */
export class ContentCreationAdditional extends View {
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    return { ...super.handlers(), "tap #addContent": this.addContent };
  }

  private addContent(): void {
    ZELTO.postEditView.loadEditorNew(ZELTO.routes.lastRoute === "privatePosts" ? 1 : 0);
  }
}

declare global {
  interface Zelto {
    contentCreation: ContentCreationAdditional;
  }
}
