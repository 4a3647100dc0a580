import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { BrandLoading } from './BrandLoading';

export default { component: BrandLoading, decorators: [inColumn('items-center')] } satisfies Meta<typeof BrandLoading>;

export const Default: StoryObj<typeof BrandLoading> = { args: { size: 64 } };
