/** `sameAs('is are was, do does')` tells that "are" and "was" say what "is" says. */
export const sameAs = (forms: string) =>
  new Map(
    forms.split(',').flatMap((each) => {
      const [first = '', ...others] = each.trim().split(/\s+/);
      return others.map((form) => [form, first] as const);
    }),
  );

/** Forms that say the same, by the first of them. Phrases and everyday names are written with that, and found by any. */
export const SAME =
  sameAs(`is am are was were be, do does, have has had, can could, will would, go goes went gone disappear disappeared, come comes,
  pay pays paying settle knock, paid settled knocked, came flowed, build built, pile piled piling, rack racked racking, get gets gotten, make makes made, take takes took taken, give gives gave given, bring brings brought
  bringing, put puts putting tuck tucked sock socked stash squirrel squirreled toss tossed chuck, set setting, spend spends spent spending, buy buys bought buying, cost costs costing, charge charged charging, order
  ordered, purchase purchased, waste wasted wasting, splurge splurged splurging, throw threw thrown throwing, sink sank sunk sinking, pour poured pouring, blow blows blew blown blowing, burn burned burnt, visit visited, eat ate eaten, shop
  shopped, earn earns earned earning accrued generate generated generating, receive received collect collected collecting, save saved, withdraw withdrew withdrawn, contribute contributed, owe
  owes owed owing, hold holds held, own owns owned, arrive arrived, grow grew grown growing, rise
  rose risen rising, gain gained gaining, increase increased raise raised spike spiking soar soaring surge jump climb climbed bumped hiked jumped skyrocketed soared spiked surged,
  decrease decreased decline declining shrink shrank shrunk shrinking dwindled dwindling plummeted, cut cutting reduce reduced reducing trim trimmed slash slashed lowered lowering, drop dropped fell fallen falling, change
  changed changing, improve improved improving, exceed exceeded bust busted, overspend overspent overspending, need needs needed, cover
  covers covered, biggest largest highest priciest costliest, smallest lowest cheapest, latest newest, toward towards,
  until till, use uses used utilize utilizing utilized, left remain remains, reach reaching, maxed maximum, moved sent shifted, me us, mine ours, hit hits hitting`);

/** What is done to the things that money is spent on, in the forms that `SAME` doesn't have. */
const VERBS = new Map([
  ...SAME,
  ...sameAs(`eat eating, dine dined dining, drink drank drunk drinking, order ordering, go going, get getting got, take taking,
  have having, fix fixed fixing, repair repaired repairing, renovate renovated renovating, fill filled filling, fuel fueled
  fueling, gas gassed gassing, drive drove driven driving, ride rode ridden riding, fly flew flown flying, park parked parking,
  heat heated heating, work worked working, exercise exercised exercising, clean cleaned cleaning, cut cutting, donate donated donating, give giving,
  advertise advertised advertising, commute commuted commuting, subscribe subscribed subscribing, feed fed feeding,
  service serviced servicing, maintain maintained maintaining, shop shopping, see saw seen seeing, watch watched watching`),
]);

/** A phrase with each form of the verb that it begins with: "eat out", "ate out", "eating out". */
export function listForms(phrase: string) {
  const [verb = '', ...rest] = phrase.split(' ');
  const forms = [...VERBS].flatMap(([form, first]) => (first === verb ? form : []));
  return [verb, ...forms].map((form) => [form, ...rest].join(' '));
}
