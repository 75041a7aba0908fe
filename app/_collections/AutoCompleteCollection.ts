import { Collection } from "app/_helpers/DataLayerOverride";
import { AutoCompleteItem } from "app/_models/AutoCompleteItem";
import type { HashtagHit, MemberHit, SearchLookupReply } from "app/types/lookup";
import jQuery from "jquery";

/** What is looked for: 0 anything, 1 members, 2 hashtags. */
type Type = 0 | 1 | 2;

const types: Record<string, Type> = { "@": 1, "#": 2 };

/** Asked for at once: an answer with no more matches than that holds them all. */
const limit = 10;

type SuggestionHit = MemberHit | HashtagHit;

function suggestionFrom(hit: SuggestionHit): object {
  const common = { visible: true, keep: false };
  if (hit.type !== "users") {
    const { _id, hashtag } = hit;
    // Members and hashtags count from 1 each: only together with their type are they told apart.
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

/** Suggestions for the word that is being typed: at once those that are known, then what the service adds. */
export class AutoCompleteCollection extends Collection<AutoCompleteItem> {
  static {
    AutoCompleteCollection.prototype.model = AutoCompleteItem;
    AutoCompleteCollection.prototype.resource = "search";
  }

  word = "";
  private type: Type = 0;
  /** What the service was asked last. */
  lastWord = "";
  private lastType: Type = 0;
  /** Everything that begins with this word is known. */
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

  /** `trigger`: the sign before the word. Says false when the service is not asked. */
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

  /** While the answer was on its way the member may have typed on: what is announced fits the word of now. */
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

  /** `visible`: known to fit the word; new suggestions are so from the start. `visble`, another flag: announced. */
  private flag(name: "visible" | "visble", items: AutoCompleteItem[]) {
    return this.fieldSet(
      name,
      items.map((item) => item.id),
      { existingArray: true },
    );
  }
}
