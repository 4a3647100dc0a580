/*
 * Leads through three pages, on income, expenses and transfers, and then on to the categories
 * list. The pager keeps track of the current page, and the screen reads it through a ref when Next
 * is pressed, so it has no page state of its own. Closing the tour early leads to the same list as
 * finishing it.
 */
import { useEffect, useRef } from 'react';
import { ScrollView } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { Pages, type PagesHandle } from '@/components/kit/motion/Pages';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { logAPIError } from '@/lib/errors/reporting';
import { useNavigation } from '@/navigation/useNavigation';
import { useProfileFlag } from '@/screens/household/shared/useProfileFlag';
import { CATEGORIES_TOUR } from '@common/copy/categoriesTour';
import { CategoriesListScreenRoute } from '../routes';

/**
 * The order here is the order of the pages, and the length decides when Next leaves the tour.
 */
const PAGES = [
  { ...CATEGORIES_TOUR.INCOME, examples: ['💵 Paychecks', '💸 Interest', '💼 Business Income'] },
  { ...CATEGORIES_TOUR.EXPENSE, examples: ['🏠 Mortgage', '🍏 Groceries', '🚗 Auto Payment'] },
  { ...CATEGORIES_TOUR.TRANSFER, examples: ['🔁 Transfer', '💳 Credit Card Payment', '⚖️ Balance Adjustments'] },
];

/**
 * An illustration, hidden from screen readers. Each example is also its React key, so the texts
 * within a page must differ.
 */
function ExamplesPicture({ examples }: { examples: readonly string[] }) {
  return (
    <QelView aria-hidden className="justify-center gap-sm rounded-xl bg-background-brand-subtle px-2xl py-3xl">
      {examples.map((example) => (
        <QelView key={example} className="rounded-lg bg-background-primary p-default shadow-sm">
          <QelText weight="medium">{example}</QelText>
        </QelView>
      ))}
    </QelView>
  );
}

/** Explains the three kinds of category before a person first shapes them. */
export function CategoriesTourScreen() {
  const { push, pop } = useNavigation();
  const pages = useRef<PagesHandle>(null);
  const [, setHasSeenTour] = useProfileFlag('hasSeenCategoriesManagementTour');
  // Marks the tour as seen as soon as it opens, so leaving early counts as well. A failure is
  // logged and does not disturb the person. The void keeps the promise from being returned to
  // React, which expects a cleanup function or nothing.
  useEffect(() => void setHasSeenTour(true).catch(logAPIError), [setHasSeenTour]);

  // The tour leaves the stack: it has no way back, so a return to it from the list would lead only there again.
  const openList = () => {
    push(CategoriesListScreenRoute);
    pop();
  };
  function showNext() {
    // Read at the time of the press, so pages that were swiped by hand count too. From index 1 it
    // scrolls to 2; at 2, the last of three, it opens the list. Before the pager is mounted the
    // index is taken as 0 and the scroll does nothing.
    const index = pages.current?.activeIndex ?? 0;
    if (index < PAGES.length - 1) pages.current?.scrollToPage(index + 1);
    else openList();
  }

  return (
    <>
      <CloseBar onClose={openList} />
      <Screen backgroundColor="background.primary">
        <QelView className="w-full max-w-form flex-1 self-center pb-default">
          <Pages ref={pages}>
            {PAGES.map(({ TITLE, SUBTITLE, examples }) => (
              <ScrollView key={TITLE} contentContainerClassName="grow justify-center gap-2xl px-xl py-default">
                <QelView className="gap-xs">
                  <QelText role="heading" size="xl" weight="medium" className="text-center">
                    {TITLE}
                  </QelText>
                  <QelText className="text-center">{SUBTITLE}</QelText>
                </QelView>
                <ExamplesPicture examples={examples} />
              </ScrollView>
            ))}
          </Pages>
        </QelView>
        <ScreenFooter innerClassName="w-full max-w-form self-center p-gutter">
          <QelButton variant="primary" size="lg" onPress={showNext}>
            Next
          </QelButton>
        </ScreenFooter>
      </Screen>
    </>
  );
}
