/*
 * Shows a list of goals that can be put in a new order by dragging or from the keyboard.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { Icon } from '../media/Icon';
import { Text } from '../text/Text';
import { DraggableList } from './DraggableList';
import { ItemRow } from './ItemRow';

/**
 * Holds the order in state, because the list hands back a reordered array and expects it as
 * `data`; without `setGoals` the new order would not be kept.
 */
function Priorities() {
  // The goals serve as their own keys, so they must stay distinct.
  const [goals, setGoals] = useState(['Emergency fund', 'New roof', 'Summer trip', 'Retirement']);
  return (
    <DraggableList
      data={goals}
      keyExtractor={(goal) => goal}
      onDragEnd={({ data }) => setGoals(data)}
      ListHeaderComponent={
        <Text size="small" color="content.secondary" className="p-default">
          Hold a row and drag it, or focus it and press Alt with an arrow key.
        </Text>
      }
      renderItem={({ item, isActive, getIndex }) => (
        <ItemRow className="flex-row items-center gap-default border-b border-divider-primary p-default">
          <Icon name="menu" color={isActive ? 'content.brand' : 'content.secondary'} />
          <Text>{`${getIndex() + 1}. ${item}`}</Text>
        </ItemRow>
      )}
    />
  );
}

const meta = { render: () => <Priorities />, parameters: { layout: 'fullscreen' } } satisfies Meta;
export default meta;

export const Default: StoryObj<typeof meta> = {};
