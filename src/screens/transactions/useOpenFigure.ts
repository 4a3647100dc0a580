import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { getTodayISODate } from '@common/lib/dates';
import { findDetailsOfFigure, type Figure } from './figures/findDetailsOfFigure';
import { useOpenDetails } from './figures/useOpenDetails';
import { FigureTransactionsScreenRoute } from './routes';

/** Gives the function that opens what a figure counts: every press on one ends here. */
export function useOpenFigure() {
  const { push } = useNavigation();
  const openDetails = useOpenDetails();
  return useStableCallback((figure: Figure) => {
    const details = findDetailsOfFigure(figure, getTodayISODate());
    if (details) openDetails(details.subject, details.props);
    else push(FigureTransactionsScreenRoute, figure);
  });
}
