import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inView } from '@/catalogue/specimens';
import { TextButton } from '../buttons/TextButton';
import { Text } from '../text/Text';
import { Slide, SlideDirection } from './Slide';

const meta = { component: Slide, decorators: [inView('gap-xs p-default')] } satisfies Meta<typeof Slide>;
export default meta;

export const Directions: StoryObj<typeof meta> = {
  render: function Sliding() {
    const [round, setRound] = useState(0);
    return (
      <>
        {Object.values(SlideDirection).map((direction) => (
          <Slide key={direction + round} direction={direction}>
            <Text>{`Moves ${direction}`}</Text>
          </Slide>
        ))}
        <TextButton onPress={() => setRound(round + 1)}>Again</TextButton>
      </>
    );
  },
};
