/*
 * Lets the member pick users, rooms or records as search values, looked up page by page as they
 * type. The table of kinds says what to ask the service for and how a hit becomes a choice.
 * SelectBox calls lookUp for the entries and reports the whole list of chosen ones, which is
 * stored under the field's name.
 */
import SelectBox from "app/_components/FormElements/SelectBox";
import { lookUpPage } from "app/_helpers/lookUp";
import { tellFailure } from "app/_helpers/tellFailure";
import { decodeEntities } from "app/_helpers/y/format";
import type { Choice, FoundChoices, SelectBoxOptions } from "app/adapters/selectBox";
import { drawMember, drawRoom } from "app/adapters/selectBox/entries";
import type { DataSetHit, LookupHit, MemberHit, RoomHit } from "app/types/lookup";
import type { FieldValues } from "../../searchState";
import { labelCSS } from "../looks";

/** The service puts the kind before the id: "users-42". */
const idOf = ({ _id }: LookupHit) => _id.slice(_id.lastIndexOf("-") + 1);

interface Kind {
  type: 1 | 3 | 4;
  draw?: SelectBoxOptions["drawOption"];
  /**
   * The parameter is never so that functions for different kinds of hits all fit this type; the
   * call in lookUp therefore needs its cast. The id is left out because lookUp adds it.
   */
  choiceOf: (hit: never) => Omit<Choice, "id">;
}

/** The kinds of entries that can be picked. */
const kinds = {
  users: {
    type: 1,
    draw: drawMember,
    // A display name that is missing or only blanks falls back to the alias.
    choiceOf: (hit: MemberHit) => ({
      text: hit.display_user_name?.trim() || hit.alias,
      avatar: hit.user_avatar_src_t,
    }),
  },
  loops: {
    type: 4,
    draw: drawRoom,
    choiceOf: (hit: RoomHit) => ({ text: decodeEntities()(hit.name), avatar: hit.loop_icon }),
  },
  data: { type: 3, choiceOf: (hit: DataSetHit) => ({ text: hit.name }) },
} satisfies Record<string, Kind>;

interface Props {
  name: string;
  label: string;
  mentionType: keyof typeof kinds;
  /** Only one entry can be picked. */
  isSimple?: boolean;
  placeholder?: string;
  /** The set whose records are offered. */
  dataSet?: number;
  value: Choice[];
  fieldValueHandler: (values: FieldValues) => void;
}

export default function MentionField(props: Props) {
  const { name, label, mentionType, isSimple, placeholder, dataSet, value, fieldValueHandler } = props;
  const { type, draw, choiceOf }: Kind = kinds[mentionType];

  async function lookUp(q: string, page: number): Promise<FoundChoices> {
    try {
      // The set is sent only if there is one, so lookups of users and rooms carry no such
      // condition.
      const { hits, isFull } = await lookUpPage({
        type,
        q,
        page,
        loop_id: 0,
        ...(dataSet && { data_set_id_i: dataSet }),
      });
      // An _id without a dash is taken whole: lastIndexOf gives -1, and the cut starts at 0.
      return { choices: hits.map((hit) => ({ ...choiceOf(hit as never), id: idOf(hit) }) as Choice), isFull };
    } catch (failure) {
      tellFailure(failure);
      // Thrown again after the member has been told, so that the caller does not take the failure
      // for an empty result.
      throw failure;
    }
  }

  return (
    <SelectBox
      label={label}
      labelCSS={labelCSS}
      placeholder={placeholder}
      maxItems={isSimple ? 1 : undefined}
      chosen={value}
      drawOption={draw}
      lookUp={lookUp}
      offersAtOnce
      onChange={(chosen) => fieldValueHandler({ [name]: chosen })}
    />
  );
}
