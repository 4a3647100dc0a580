/*
 * Opens the monthly review for a month picked from a list. The returned function builds the
 * options at each press, so the list follows the current date, and the choice leads to the review
 * modal with a start and an end date.
 */
import { range } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { useNavigation } from '@/navigation/useNavigation';
import { ReviewScreenRoute } from '@/screens/reviews/routes';
import { isoDateToMonthAndYear, parseISODate, toISODate } from '@common/lib/dates';

const MONTH_COUNT = 24;

/** Gives a function that asks for one of the last months, and opens its review from the first page. */
export function useOpenMonthlyReview() {
  const { showModal } = useNavigation();
  const choose = useShowSingleChoice(({ value }) => {
    // The end is capped at today: on 15 March, March runs from the 1st to the 15th, while February
    // runs to its last day.
    const endDate = DateTime.min(parseISODate(value).endOf('month'), DateTime.now());
    showModal(ReviewScreenRoute, { startDate: value, endDate: toISODate(endDate) });
  });

  return () => {
    const current = DateTime.now().startOf('month');
    // Counts run from 0 to 23, newest first, so March 2025 leads back to April 2023. Each value is
    // the first of its month and serves as the start date.
    const months = range(MONTH_COUNT).map((count) => toISODate(current.minus({ months: count })));
    const options = months.map((value) => ({ value, title: isoDateToMonthAndYear(value) }));
    choose({ title: 'Monthly review', options, value: undefined, modal: false });
  };
}
