/*
 * Turns two plain lists into records: suppliers for the fields that pick from a data set, and
 * hashtags. Codes and ids come from the position in the list, so new entries belong at the end.
 */
import type { DataSetRecord, HashtagRecord } from "../records.ts";

/**
 * The 35 names become S01 to S35. Posts store these codes, for example S04 for Borealis Paints; a
 * name put in the middle would shift the ones after it.
 */
const suppliers = [
  ..."Müller & Co|Aarhus Bearings|Baltic Steel|Borealis Paints|Costa Tools|Delta Pumps|Dubois Fils|Eastport Timber".split(
    "|",
  ),
  ..."Elbe Chemicals|Ferro Nord|Fjord Freight|Garcia Hermanos|Granite Works|Halden Cables|Helix Motors|Iberia Glass".split(
    "|",
  ),
  ..."Jura Optics|Kestrel Foundry|Kobe Sensors|Lombard Gears|Loire Textiles|Meridian Valves|Novak Springs|Ostsee Logistik".split(
    "|",
  ),
  ..."Petrel Plastics|Porto Cork|Quist Lifting|Rhine Rubber|Silva Coatings|Solent Marine|Tatra Fasteners|Turin Design".split(
    "|",
  ),
  ..."Umber Pigments|Vesta Heating|Weber Packaging".split("|"),
];

export const createDataSets = (): DataSetRecord[] => [
  {
    data_set_id: 1,
    name: "Suppliers",
    records: suppliers.map((name, index) => ({ value: `S${String(index + 1).padStart(2, "0")}`, name })),
  },
];

/**
 * Split at single spaces; a piece without its closing space would join two tags.
 */
const hashtags =
  "plan-a1 budget safety audit batch brakes canteen coatings customs design energy fairs filters freight gears hiring invoices " +
  "logistics maintenance milling newcomers packaging paint parking pricing quality recycling robots shifts steel tools travel " +
  "training visitors welding";

export const createHashtags = (): HashtagRecord[] =>
  hashtags.split(" ").map((hashtag, index) => ({ interest_id: index + 1, hashtag }));
