import type { StoryObj } from '@storybook/react-native';
import type { ComponentType } from 'react';
import { Row, selectOf, Specimen, TEXT_CONTROL, TOGGLE } from '@/catalogue/specimens';
import type { AbstractButtonProps } from './AbstractButton';

type Button = ComponentType<AbstractButtonProps>;
export type ButtonStory = StoryObj<AbstractButtonProps>;

export const SIZES = ['small', 'medium', 'large'] as const;

export const BUTTON_CONTROLS = {
  size: selectOf(SIZES),
  disabled: TOGGLE,
  pending: TOGGLE,
  leftIcon: TEXT_CONTROL,
  rightIcon: TEXT_CONTROL,
};

export const sizesOf = (Button: Button): ButtonStory => ({
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <Button key={size} {...args} size={size}>
          {size}
        </Button>
      ))}
    </>
  ),
});

/** Every size at rest, with an icon, pending and disabled. */
export const galleryOf = (Button: Button, iconExample: AbstractButtonProps): ButtonStory => ({
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <Button size={size}>Default</Button>
            <Button size={size} {...iconExample} />
            <Button size={size} pending>
              Pending
            </Button>
            <Button size={size} disabled>
              Disabled
            </Button>
          </Row>
        </Specimen>
      ))}
    </>
  ),
});
