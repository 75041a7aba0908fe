import { Collection } from "app/_helpers/DataLayerOverride";
import { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import type { HashtagHit, MemberHit, SearchLookupReply } from "app/types/lookup";
import jQuery from "jquery";

/** What is searched: 0 for members and hashtags, 1 for members, 2 for hashtags. */
type Type = 0 | 1 | 2;

const types: Record<string, Type> = { "@": 1, "#": 2 };

/** The most matches in one answer. An answer whose total is no higher has all of them. */
const limit = 10;

type SuggestionHit = MemberHit | HashtagHit;

function suggestionFrom(hit: SuggestionHit): object {
  const common = { visible: true, keep: false };
  if (hit.type !== "users") {
    const { _id, hashtag } = hit;
    // Members and hashtags both have ids from 1, so an id is unique only together with the type.
    return { ...common, id: _id, type: 2, name: hashtag, searchText: hashtag };
  }
  const { user_id, display_user_name, first_name, last_name, alias, user_avatar_src_t } = hit;
  const [email = ""] = (hit.email ?? "").split("@");
  const searchText = [first_name, last_name, alias, email].join(" ");
  return {
    ...common,
    ...{ id: user_id, user_id, type: 1, name: display_user_name, alias, avatar: user_avatar_src_t, email, searchText },
  };
}

/** Suggestions for the word that is being typed: first the known ones, then those that the service adds. */
export class AutoCompleteCollection extends Collection<AutoCompleteItem> {
  static {
    AutoCompleteCollection.prototype.model = AutoCompleteItem;
    AutoCompleteCollection.prototype.resource = "search";
  }

  word = "";
  private type: Type = 0;
  /** The last word for which the service was asked. */
  lastWord = "";
  private lastType: Type = 0;
  /** All suggestions for this word, and for longer words that begin with it, are known. */
  lastMaxWord = "";

  override url = (word = this.word, type: number = this.type) =>
    `/search.json?auto=1&q=${encodeURIComponent(word)}&type=${type}`;

  matches(word: string, type: Type): AutoCompleteItem[] {
    const text = word.toLowerCase();
    return this.filter(({ attributes }) => {
      const { searchText = "" } = attributes;
      return (type === 0 || attributes.type === type) && searchText.toLowerCase().includes(text);
    });
  }

  /** `trigger`: the sign before the word. Returns false when the service is not asked. */
  autoComplete(word: string, trigger?: string): false | undefined {
    const type = types[trigger ?? ""] ?? 0;
    this.word = word;
    this.type = type;
    const known = this.matches(word, type);
    this.flag("visible", known);
    this.flag("visble", known);

    const goesOn = this.lastWord !== "" && word.startsWith(this.lastWord) && type === this.lastType;
    if (!goesOn) {
      this.lastMaxWord = "";
      this.trigger("empty");
    }
    if (known.length > 0) this.trigger("visible:local", known);
    else this.trigger("empty");
    if ((type === 0 && word.length < 2) || (goesOn && this.lastMaxWord)) return false;

    this.lastWord = word;
    this.lastType = type;
    jQuery.ajax({
      url: this.url(word, type),
      data: { limit },
      dataType: "json",
      success: ({ search }: SearchLookupReply<SuggestionHit>) => this.receive(search, word, type),
    });
    return undefined;
  }

  /**
   * The member may have typed on while the answer was under way: only suggestions for the present word are announced.
   */
  private receive({ total, hits }: SearchLookupReply<SuggestionHit>["search"], word: string, type: Type): void {
    if (!total) {
      if (word === this.word) this.trigger("empty");
      return;
    }
    this.add(hits.map(suggestionFrom));
    const fresh = this.flag("visble", this.matches(this.word, this.type));
    if (fresh.length > 0) this.trigger("visible:add", fresh);
    if (total <= limit && type === this.lastType && this.lastWord.startsWith(word)) this.lastMaxWord = word;
  }

  /**
   * Two flags: `visible` is set for suggestions that fit the word, and for new ones from the start. `visble` is set for
   * those that were announced.
   */
  private flag(name: "visible" | "visble", items: AutoCompleteItem[]) {
    return this.fieldSet(
      name,
      items.map((item) => item.id),
      { existingArray: true },
    );
  }
}
