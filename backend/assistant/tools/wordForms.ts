/** `sameAs('is are was, do does')` tells that "are" and "was" say what "is" says. */
export const sameAs = (forms: string) =>
  new Map(
    forms.split(',').flatMap((each) => {
      const [first = '', ...others] = each.trim().split(/\s+/);
      return others.map((form) => [form, first] as const);
    }),
  );

/** Words that say the same, by the first of them, with the forms that no rule gives. Phrases are written with that. */
export const SAME =
  sameAs(`is am are was were be, do does, have has had, can could, will would, go goes went gone disappear disappeared, come comes,
  pay pays paying settle knock, paid settled knocked, came flowed, build built, get gets gotten, make makes made, take takes took taken, give gives gave given,
  bring brings brought, put tuck sock stash squirrel toss chuck, spend spent, buy bought, blow blew blown, burn burnt, throw threw thrown, sink sank sunk,
  eat ate eaten, earn accrue generate receive collect, withdraw withdrew withdrawn, hold holds held, grow grew grown,
  rise rose risen, increase raise spike soar surge jump climb climbed bump bumped hike skyrocket, decrease decline shrink shrank shrunk
  dwindle plummet, cut reduce trim slash lowered lowering, drop fall fell fallen, exceed bust, overspend overspent, use utilize,
  biggest greatest heaviest largest highest priciest costliest, smallest lowest cheapest lightest, latest newest, toward towards,
  until till, left remain remains, maxed maximum, send sent, begin began begun, drive drove driven, leave leaves, me us, mine ours`);

/** "Shops", "shopped" and "shopping" are forms of "shop". */
function inflect(verb: string) {
  const isShort = /^[^aeiou]*[aeiou][bdgklmnprt]$/.test(verb);
  const stem = isShort ? verb + verb.slice(-1) : verb.replace(/e$/, '');
  const whole = verb.replace(/(?<=[^aeiou])y$/, 'ie').replace(/(?<=[sx]|[cs]h)$/, 'e');
  return [`${whole}s`, whole.endsWith('ie') ? `${whole}d` : `${stem}ed`, `${stem}ing`];
}

/** No forms of anything, though they look so. */
const OTHERS =
  'whats hows wheres whens thats its checking climbing closing funds hiking moving named running savings shared shopping tagged tracking training'.split(
    ' ',
  );

/** The regular forms of these words, each with the one that it comes from. */
export const listInflected = (words: string[]) =>
  new Map(
    words.flatMap((word) => inflect(word).flatMap((form) => (OTHERS.includes(form) ? [] : [[form, word] as const]))),
  );

/** What is done to the things that money is spent on, and the forms that neither `SAME` nor a rule has. */
const VERBS =
  `advertise book clean commute cut dine donate drink drive eat exercise feed fill fix fly fuel gas get give go have heat maintain order park
  remodel renovate repair retire ride see service shop subscribe take watch work`.split(/\s+/);
const IRREGULAR = new Map([
  ...SAME,
  ...sameAs('drink drank drunk, get got, ride rode ridden, fly flew flown, feed fed, see saw seen'),
]);

/** A phrase with each form of the verb that it begins with: "eat out", "ate out", "eating out". */
export function listForms(phrase: string) {
  const [verb = '', ...rest] = phrase.split(' ');
  const irregular = [...IRREGULAR].flatMap(([form, first]) => (first === verb ? form : []));
  const regular = VERBS.includes(verb) ? inflect(verb) : [];
  return [verb, ...regular, ...irregular].map((form) => [form, ...rest].join(' '));
}
