/*
 * Plays the owner of a card stack: the list of undecided cards is state here, and each decision
 * removes one until the closing animation takes the stack's place. With four cards, the first
 * swipe leaves three and the fourth ends the review.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inView } from '@/catalogue/specimens';
import { lightTheme } from '@/theme/Theme';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';
import { ReviewCompleteAnimation } from './ReviewCompleteAnimation';
import { SwipeableCardStack } from './SwipeableCardStack';

/**
 * The name serves as the id too, so names must differ: the stack uses ids as keys.
 */
const CARDS = ['Little Wren Coffee', 'Linden Market', 'Lighthouse Books', 'City Transit'].map((id) => ({ id }));

function Review({ cards }: { cards: typeof CARDS }) {
  const [left, setLeft] = useState(cards);
  // Compares objects, not ids, which works because the stack hands back the very item it was
  // given.
  const handler = (decided: { id: string }) => setLeft((current) => current.filter((card) => card !== decided));

  if (left.length === 0) return <ReviewCompleteAnimation title="All done" subtitle="Nothing is left to review." />;
  return (
    <SwipeableCardStack
      data={left}
      swipeLeftAction={{ title: 'Skip', icon: 'x', color: lightTheme.color.blue9, handler }}
      swipeRightAction={{ title: 'Reviewed', icon: 'check', color: lightTheme.color.green9, handler }}
      renderCardContent={({ item }) => (
        <QelView className="flex-1 items-center justify-center gap-xs p-xl">
          <QelText size="lg" weight="medium">
            {item.id}
          </QelText>
          <QelText color="secondary">Drag me to either side</QelText>
        </QelView>
      )}
    />
  );
}

/**
 * The stack fills its parent and its cards are positioned absolutely, so the height has to come
 * from here.
 */
export default {
  decorators: [inView('h-120 overflow-hidden bg-background-page py-3xl')],
} satisfies Meta;

export const Default: StoryObj = { render: () => <Review cards={CARDS} /> };

/**
 * An empty list shows the ending at once, without any swipes.
 */
export const Complete: StoryObj = { render: () => <Review cards={[]} /> };
