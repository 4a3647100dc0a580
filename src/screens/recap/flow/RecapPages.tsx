/*
 * Leads through the cards of a recap page by page, with a bar above, the card in a scroll view and
 * one button below. The page index decides which card is shown: the bar steps back, the contents
 * on the first page jump ahead, and the button goes on or, on the last page, hands over to
 * onFollowUpPressed. Feedback is held here and not in the pages, since those are mounted anew on
 * each change.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { FadeInView } from '@/components/kit/motion/FadeInView';
import { QelText } from '@/components/qel/QelText';
import type { WeeklyRecap } from '@/state/recap/slice';
import { RECAP } from '@common/copy/recap';
import { getRecapFormattedDateRange } from '../recapWeek';
import { RecapBar } from './RecapBar';
import { RecapContents } from './RecapContents';
import { RecapFeedback, type FeedbackByModule } from './RecapFeedback';
import { RecapPage } from './RecapPage';

const { ACCURACY_DISCLAIMER, BUTTON_PREVIEW, ORIGIN } = RECAP.FLOW;
const COLUMN = 'w-full max-w-form self-center';

interface Props {
  recap: WeeklyRecap;
  onFollowUpPressed: () => void;
}

/** The recap, one topic after the other. */
export function RecapPages({ recap, onFollowUpPressed }: Props) {
  const { id, cards, dateRangeStart, dateRangeEnd } = recap;
  // Also the key of the ScrollView, so a new page starts at its top and fades in, instead of
  // taking over the last one's scroll position.
  const [page, setPage] = useState(0);
  // Kept by module and not by page, so two cards of one module would share an entry. A card
  // without a module offers no feedback.
  const [feedbackByModule, setFeedbackByModule] = useState<FeedbackByModule>({});
  const card = cards?.[page];
  // Undefined on the last page: with three cards, page 2 looks for cards[3]. The button then leads
  // to the follow-up, and the disclaimer appears.
  const next = cards?.[page + 1];
  // Covers a recap without cards and an index beyond the end of the list. The hooks have to stay
  // above this return, as React needs them in the same order on each render.
  if (!cards || !card) return null;
  // Dates and contents belong to the first page. The contents get the cards after the first, and a
  // chosen one is looked up in the full list by identity, so RecapContents has to hand back the
  // very object it was given.
  const isFirst = page === 0;

  return (
    <>
      <RecapBar page={page} pageCount={cards.length} onPressBack={() => setPage(page - 1)} />
      <ScrollView key={page} className="flex-1" contentContainerClassName="p-gutter pb-xl">
        {/* In sight from the first frame on: on a slow device, that one stays for a while. */}
        <FadeInView startOpacity={0.4} startTranslateY={8}>
          <View className={`${COLUMN} gap-default`}>
            <RecapPage
              recapId={id}
              card={card}
              dates={isFirst ? getRecapFormattedDateRange(dateRangeStart ?? '', dateRangeEnd ?? '') : undefined}
            />
            {isFirst && (
              <RecapContents cards={cards.slice(1)} onPressCard={(chosen) => setPage(cards.indexOf(chosen))} />
            )}
            {card.module && (
              <RecapFeedback
                module={card.module}
                feedbackByModule={feedbackByModule}
                onFeedbackChange={(module, feedback) =>
                  setFeedbackByModule({ ...feedbackByModule, [module]: feedback })
                }
              />
            )}
            {!next && (
              <QelText size="xs" color="secondary">
                {ACCURACY_DISCLAIMER} {ORIGIN}
              </QelText>
            )}
          </View>
        </FadeInView>
      </ScrollView>
      <ScreenFooter innerClassName="p-gutter">
        <View className={COLUMN}>
          <PrimaryButton wide size="medium" height={48} onPress={next ? () => setPage(page + 1) : onFollowUpPressed}>
            {next ? (next.module ? BUTTON_PREVIEW[next.module] : 'Next') : BUTTON_PREVIEW.FOLLOW_UP}
          </PrimaryButton>
        </View>
      </ScreenFooter>
    </>
  );
}
