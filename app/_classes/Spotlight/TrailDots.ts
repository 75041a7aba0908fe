import jQuery from "jquery";

/** A row of dots, one for each step of a tour; the current one is marked. */
export class TrailDots {
  private readonly $trail: JQuery;

  constructor($trail: JQuery) {
    this.$trail = $trail;
  }

  generate(count: number): void {
    this.$trail.empty().append(Array.from({ length: count }, () => jQuery("<span>")));
  }

  addClass(index: number | "last"): void {
    this.removeClass();
    this.$trail
      .children()
      .eq(index === "last" ? -1 : index)
      .addClass("active");
  }

  removeClass(): void {
    this.$trail.children().removeClass("active");
  }

  clean(): void {
    this.$trail.empty();
  }
}
