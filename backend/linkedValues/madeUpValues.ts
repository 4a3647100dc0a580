import { createRandom } from '../frame/random.ts';
import { Refusal } from '../frame/refusal.ts';

// Stands in for the services that value homes and vehicles. A value follows from the id alone, so that it needs no
// store and stays the same wherever it is asked for.

const TOWNS = [
  { addressCity: 'Larkhaven', addressStateAbbr: 'OR', zip: 97 },
  { addressCity: 'Mossbridge', addressStateAbbr: 'OR', zip: 97 },
  { addressCity: 'Pinewick', addressStateAbbr: 'WA', zip: 98 },
  { addressCity: 'Amberfold', addressStateAbbr: 'CO', zip: 80 },
];
const MODELS = ['Fernway Estate', 'Corvel Hatchback', 'Tamarin Pickup', 'Solane Sedan', 'Brookline Van'];

const LONGEST_SEARCH = 60;
const EPOCH_YEAR = 2020;
/** The tenth character of a VIN tells the model year; the codes repeat after thirty years. */
const YEAR_CODES = 'ABCDEFGHJKLMNPRSTVWXY123456789';
const VIN_LETTERS = 'ABCDEFGHJKLMNPRSTUVWXYZ';
const VIN = /^[A-HJ-NPR-Z\d]{17}$/;
const VIN_WEIGHTS = [8, 7, 6, 5, 4, 3, 2, 10, 0, 9, 8, 7, 6, 5, 4, 3, 2];
/** What comes before it names the model, so that an older one of the same model is worth less. */
const CHECK_POSITION = 8;
const YEAR_POSITION = 9;

const monthsSinceEpoch = (day: string) => (Number(day.slice(0, 4)) - EPOCH_YEAR) * 12 + Number(day.slice(5, 7)) - 1;

/** What a value does apart from its trend, the same for everybody who asks about that month. */
const wobble = (id: string, day: string) => 1 + (createRandom(`${id} ${day.slice(0, 7)}`).next() - 0.5) * 0.01;

const toTitle = (text: string) =>
  text
    .replace(/[^\p{L}\p{N} .'-]/gu, ' ')
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/(^|[ -])(\p{Ll})/gu, (match) => match.toUpperCase());

const checkDigits = (digits: string) => String(Number(digits) % 97).padStart(2, '0');

const isZpid = (id: string) => /^\d{10}$/.test(id) && id.slice(8) === checkDigits(id.slice(0, 8));

export function propertyCents(zpid: string, day: string) {
  if (!isZpid(zpid)) throw new Refusal('This property is not known.', { field: 'zpid' });
  const random = createRandom(`property ${zpid}`);
  const first = random.int(190, 980) * 1000;
  const yearlyGain = 0.015 + random.next() * 0.035;
  const dollars = first * (1 + yearlyGain) ** (monthsSinceEpoch(day) / 12) * wobble(zpid, day);
  return Math.round(dollars / 100) * 100 * 100;
}

/** A few neighbouring properties for whatever looks like an address. */
export function findProperties(search: string, day: string) {
  const address = toTitle(search.slice(0, LONGEST_SEARCH).split(',')[0] ?? '');
  if (!/\p{L}{3}/u.test(address)) return [];
  const random = createRandom(`address ${address.toLowerCase()}`);
  const town = random.pick(TOWNS);
  const [, typedNumber, street = address] = /^(\d{1,5})\s+(\S.*)$/.exec(address) ?? [];
  const firstNumber = Number(typedNumber ?? random.int(10, 480));
  const addressPostalCode = `${town.zip}${String(random.int(1, 999)).padStart(3, '0')}`;
  return [0, 2, 4].map((step) => {
    const digits = String(random.int(10_000_000, 99_999_999));
    const zpid = digits + checkDigits(digits);
    return {
      zpid,
      addressStreet: `${firstNumber + step} ${street}`,
      addressCity: town.addressCity,
      addressStateAbbr: town.addressStateAbbr,
      addressPostalCode,
      zestimate: propertyCents(zpid, day) / 100,
    };
  });
}

/** The standard's own check digit, which catches a mistyped character. */
function vinCheck(vin: string) {
  const value = (letter: string) =>
    /\d/.test(letter) ? Number(letter) : ((letter.charCodeAt(0) - 65 + (letter > 'R' ? 1 : 0)) % 9) + 1;
  const rest = [...vin].reduce((sum, letter, index) => sum + value(letter) * (VIN_WEIGHTS[index] ?? 0), 0) % 11;
  return rest === 10 ? 'X' : String(rest);
}

const isVin = (vin: string) => VIN.test(vin) && vin[CHECK_POSITION] === vinCheck(vin);

function modelYearOf(vin: string, today: string) {
  const year = 2010 + YEAR_CODES.indexOf(vin[YEAR_POSITION] ?? '');
  return year > Number(today.slice(0, 4)) + 1 ? year - YEAR_CODES.length : year;
}

export function vehicleCents(vin: string, day: string) {
  if (!isVin(vin)) throw new Refusal('This vehicle is not known.', { field: 'vin' });
  const modelPrice = createRandom(`vehicle ${vin.slice(0, CHECK_POSITION)}`).int(21, 64) * 1000;
  const newPrice = modelPrice * (0.94 + createRandom(`vehicle ${vin}`).next() * 0.12);
  const ageMonths = Math.max(0, monthsSinceEpoch(day) - (modelYearOf(vin, day) - EPOCH_YEAR) * 12);
  const dollars = Math.max(800, newPrice * 0.87 ** (ageMonths / 12) * wobble(vin, day));
  return Math.round(dollars / 50) * 50 * 100;
}

const toVehicle = (vin: string, model: string, today: string) => ({
  vin,
  name: `${modelYearOf(vin, today)} ${model}`,
  value: vehicleCents(vin, today) / 100,
});

/** Takes a VIN, or a make and model with or without a year. */
export function findVehicles(search: string, limit: number, today: string) {
  const typed = search.trim().slice(0, LONGEST_SEARCH);
  if (isVin(typed.toUpperCase())) {
    const vin = typed.toUpperCase();
    return [toVehicle(vin, createRandom(`model ${vin}`).pick(MODELS), today)];
  }
  const typedYear = Number(/\b(19[89]|20[0-3])\d\b/.exec(typed)?.[0]);
  const model = toTitle(typed.replace(/\b(19|20)\d\d\b/, ''));
  if (!/\p{L}{2}/u.test(model)) return [];
  const random = createRandom(`model ${model.toLowerCase()}`);
  const newest = Number(today.slice(0, 4));
  const years = typedYear ? [typedYear, typedYear, typedYear] : [newest - 1, newest - 3, newest - 5, newest - 8];
  const letters = (length: number) => Array.from({ length }, () => random.pick([...VIN_LETTERS])).join('');
  const modelCode = letters(CHECK_POSITION);
  return years.slice(0, limit).map((year) => {
    const yearCode = YEAR_CODES[(((year - 2010) % YEAR_CODES.length) + YEAR_CODES.length) % YEAR_CODES.length] ?? 'A';
    const unchecked = `${modelCode}0${yearCode}${letters(1)}${random.int(100_000, 999_999)}`;
    const vin = unchecked.slice(0, CHECK_POSITION) + vinCheck(unchecked) + unchecked.slice(CHECK_POSITION + 1);
    return toVehicle(vin, model, today);
  });
}
