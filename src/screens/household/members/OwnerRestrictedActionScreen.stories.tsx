/*
 * Shows the screen for actions reserved to the owner, with a sample title and owner.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { selectOf } from '@/catalogue/specimens';
import { withModalContext } from '@/catalogue/withModalContext';
import { OwnerRestrictedActionScreenRoute } from '../routes';
import { OwnerRestrictedAccessMessageVariant } from './ownerRestriction';

/**
 * The options for variant are read from the object of variants itself, so a newly added one can be
 * picked here without touching the story.
 */
const meta = {
  component: OwnerRestrictedActionScreenRoute,
  decorators: [withModalContext],
  args: { title: 'Add member', ownerName: 'Ada Marsh', variant: OwnerRestrictedAccessMessageVariant.AddMember },
  argTypes: { variant: selectOf(Object.values(OwnerRestrictedAccessMessageVariant)) },
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
