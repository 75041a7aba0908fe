/** A title and a text. "{x}" is replaced by a customer, a city or a product. */
type Topic = readonly [title: string, text: string];

/**
 * Pairs title-and-text templates with the names that can fill them. Nothing ties a topic to
 * certain subjects, so within one theme each subject has to make sense in each topic. Both lists
 * are readonly, which lets callers share them: the compiler refuses a push, a sort in place or a
 * new value for an entry.
 */
export interface Theme {
  /**
   * The tuple type rejects an entry without a text, but nothing checks for the "{x}": a title that
   * lacks it still compiles and reads the same for each subject. In the themes below the mark
   * stands once in each title and in none of the texts. The texts therefore refer back with words
   * such as "they", "there" or "it", and a new text has to stay just as neutral.
   */
  topics: readonly Topic[];
  /**
   * Bare names without an article, because the titles bring their own: "Make the {x} quieter"
   * turns into "Make the T4 hoist quieter". Some titles begin with the mark, so an entry needs its
   * capital letter too.
   */
  subjects: readonly string[];
}

/**
 * Customers. Titles treat a subject as one firm ("{x} asks"), while the texts speak of its people
 * as "they", so a name that ends in "s" still takes a singular verb. Six subjects and twelve
 * topics allow 72 different titles. A caller that moved through both lists with one counter would
 * meet only 12 of them, because 12 is a multiple of 6; a wider mix needs two different steps.
 */
export const sales: Theme = {
  subjects: ["Nordkap Ferries", "Lumen Lighting", "Halden Dairy", "Tatra Rail", "Solent Cranes", "Garda Boats"],
  topics: [
    [
      "{x} asks for a second quote",
      "They liked the sample but want it in two sizes. I will send the new prices on Thursday. Does anybody have the drawings of the small one?",
    ],
    [
      "Notes from the visit to {x}",
      "Three people from their workshop joined us. They care most about delivery times, and less about the price than we thought. The next call is in two weeks.",
    ],
    [
      "New contact at {x}",
      "Mrs Ferro has taken over purchasing. Please send offers to her from now on and keep the workshop in copy.",
    ],
    [
      "{x}: delivery moved to next month",
      "Their hall is not ready yet. Storage costs us nothing until the 15th, so there is no need to hurry the freight company.",
    ],
    [
      "Who knows the service contract of {x}?",
      "They say that two inspections a year are included. I only find one in the file. A copy of the signed version would help.",
    ],
    [
      "{x} renewed for three years",
      "Signed this morning, with the usual terms. Thank you to everybody who worked on the comparison with the other two suppliers!",
    ],
    [
      "Complaint from {x} about packaging",
      "Two corners were dented when the crates arrived. Quality has the pictures. I have offered a replacement and asked for thicker boards.",
    ],
    [
      "Price list for {x}, spring edition",
      "Freight went up by four percent, everything else stays. Please use this version from Monday on and delete the old one.",
    ],
    [
      "{x} would like to see the plant",
      "Six visitors, half a day, with lunch. I thought of the assembly line and the test stand. Who can show them around?",
    ],
    [
      "Reference letter from {x}",
      "They allow us to quote them on the website and at fairs. The text is attached to the customer file.",
    ],
    [
      "Training for the operators of {x}",
      "Twelve people in two groups. Their night shift can only come on a Tuesday, so we need a trainer for the early morning.",
    ],
    [
      "What we learned from losing {x} last year",
      "We answered late, twice. This time one person keeps the thread together, and every question gets a reply on the same day.",
    ],
  ],
};

/**
 * Cities, placed after words such as "in", "from", "for" and "about", so a new subject has to be a
 * place that goes with all of these. Six subjects and eleven topics share no divisor: one counter
 * running through both lists would meet all 66 pairs before the first one came back. A twelfth
 * topic would shorten that cycle to 12.
 */
export const marketing: Theme = {
  subjects: ["Oslo", "Lyon", "Turin", "Porto", "Leeds", "Bergen"],
  topics: [
    [
      "Poster drafts for {x}",
      "Three versions: one with people, one with the machine, one with hardly any text. Tell me by Friday which one you would stop for.",
    ],
    [
      "Our stand at the fair in {x}",
      "We have the corner place again, twenty feet by thirteen. The heavy exhibits have to be there the evening before.",
    ],
    [
      "Photos from {x} are ready",
      "Two hundred pictures, forty of them good. The best ones are in the shared album. Please name the photographer when you use them.",
    ],
    [
      "Newsletter about {x} goes out on Tuesday",
      "Short this time: one story, one date, one offer. A last look at the subject line would be welcome.",
    ],
    [
      "A local partner in {x}",
      "The agency knows the trade press there and speaks our language. Their first proposal is fair. I would like to try them for one campaign.",
    ],
    [
      "Adverts in {x}: what worked",
      "The small ones in the trade magazine brought more calls than the big banner at the station. We will move the money accordingly.",
    ],
    [
      "Interview with the team in {x}",
      "Twenty minutes about why they changed their tools. Very honest and very quotable. The text is with them for approval.",
    ],
    [
      "Brochures for {x} have arrived",
      "Eight boxes in the store room, next to the lift. Take what you need, and leave a note so that we reorder in time.",
    ],
    [
      "Who speaks at the evening in {x}?",
      "Ten minutes, no slides, forty guests. Somebody from the workshop would be best: people there want to hear how things are made.",
    ],
    [
      "New signs for the office in {x}",
      "The old logo is still on the front door. The sign maker can come next week and needs half a day.",
    ],
    [
      "Visitors from {x} on our website",
      "Twice as many as last spring, and they stay longer. Most come for the spare parts page, so it deserves better pictures.",
    ],
  ],
};

/**
 * Products. The titles say "the {x}" or put an adjective in between, as in "A smaller {x}", so
 * that no name has to agree with "a" or "an". Eight subjects and nineteen topics give 152
 * different titles. Some texts mention Lyon or Bergen as plain words. They have no link to the
 * marketing subjects, so a change of the cities there leaves these sentences as they are.
 */
export const roadMap: Theme = {
  subjects: ["M20 gearbox", "M35 gearbox", "T4 hoist", "K8 crane", "R2 arm", "P1 pump", "V6 valve", "C3 conveyor"],
  topics: [
    [
      "Make the {x} quieter",
      "Customers mention the noise first. Helical gears would help; they cost a little more and need a new jig.",
    ],
    [
      "A smaller {x}",
      "Half the weight would open up workshops without a lifting gear. The first sketch looks possible.",
    ],
    ["Longer warranty for the {x}", "Returns are low. Five years would cost us little and say a lot."],
    [
      "Fewer screws in the {x}",
      "Eleven kinds today. With four, assembly takes a third less time and nobody needs the second trolley.",
    ],
    ["Spare parts kit for the {x}", "The same six parts are ordered again and again. One box, one number, one price."],
    ["The {x} in other colors", "Green and gray cover most wishes. Special colors stay possible, with two weeks more."],
    [
      "Better manual for the {x}",
      "More pictures, fewer words, and a page for what people get wrong. Support has the list.",
    ],
    ["Remote check of the {x}", "Temperature and hours would be enough to plan a visit before something breaks."],
    ["Test stand for the {x}", "We test one piece in ten. A simple stand would let us run every one for five minutes."],
    [
      "Lighter housing for the {x}",
      "The foundry offers an alloy that saves two kilos. We should try twenty pieces first.",
    ],
    ["Second supplier for the {x}", "One bearing comes from a single plant. Last winter showed what that means."],
    [
      "Faster delivery of the {x}",
      "Three weeks is too long for a repair. A small stock in Lyon would cover the south.",
    ],
    [
      "Energy use of the {x}",
      "Idle running costs more than we thought. Switching off after ten minutes saves a fifth.",
    ],
    ["Ask users about the {x}", "Ten calls, the same five questions. I will do half of them. Who takes the others?"],
    ["Safer guard for the {x}", "It can be opened while the machine still turns. A small lock solves it."],
    [
      "Recycling plan for the {x}",
      "We could take old ones back and reuse the housing. Purchasing is counting what that brings.",
    ],
    ["Simpler controls for the {x}", "Three of the seven buttons are hardly ever used. They could move under the lid."],
    [
      "Retire the first {x}",
      "Forty are still running. We promise parts until the end of next year and offer an exchange.",
    ],
    [
      "Trial of the {x} in the cold",
      "It has to start at minus twenty. The freezer hall in Bergen is free in the second week.",
    ],
  ],
};

/**
 * Ten short answers without a "{x}" and without the name of a customer or product, so that each
 * can stand below a post of whichever theme. Without a type of its own the list is inferred as
 * string[], and the compiler would let a caller change it in place: copy it before sorting or
 * adding. Where an entry is chosen by its index, an insertion further up changes which sentence
 * comes out.
 */
export const replies = [
  "Thanks, that helps.",
  "I can take this one.",
  "Agreed. Let us decide it on Thursday.",
  "Good idea! The workshop has asked for the same thing.",
  "Could you add the numbers from last year?",
  "Done, the file is in the usual place.",
  "I would wait for the answer from purchasing.",
  "Sounds right to me.",
  "Who tells the night shift?",
  "I have forwarded it to the team in Lyon.",
];
