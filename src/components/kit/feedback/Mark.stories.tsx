/*
 * Shows the mark alone and then a gallery that puts it beside the logos and small status symbols,
 * to compare them at several sizes. The gallery is one story with three captioned groups.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inColumn, Row, Specimen } from '@/catalogue/specimens';
import { Icon } from '../media/Icon';
import { Logo } from '../media/Logo';
import { QuorvanLogoSquare } from '../media/QuorvanLogoSquare';
import { CheckCircle } from './CheckCircle';
import { Dot } from './Dot';
import { Mark } from './Mark';
import { MarkCircle } from './MarkCircle';

/**
 * The size reaches the Default story only, because the gallery's render function takes no args.
 */
const meta = { component: Mark, decorators: [inColumn('items-start')], args: { size: 56 } } satisfies Meta<typeof Mark>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  // Each group pairs default sizes with explicit ones. The white logos stand on a dark panel of a
  // literal colour, as white text needs a dark ground whatever the theme. The larger CheckCircle
  // passes an icon size too, since its icon doesn't grow with the circle.
  render: () => (
    <>
      <Specimen caption="Logo">
        <Logo width={200} />
        <Logo />
        <View className="items-start gap-xs rounded-md p-sm" style={{ backgroundColor: '#29251f' }}>
          <Logo whiteText />
          <Logo whiteText whiteMark />
        </View>
      </Specimen>
      <Specimen caption="Marks">
        <Row className="gap-default">
          <Mark size={16} />
          <Mark />
          <Mark size={56} />
          <MarkCircle />
          <QuorvanLogoSquare width={48} />
        </Row>
      </Specimen>
      <Specimen caption="Status">
        <Row className="gap-default">
          <CheckCircle />
          <CheckCircle size={45} iconSize={24} />
          <Dot color="#3f86d4" />
          <Dot color="#d4669b" size={8} />
          <Icon name="bell" size={24} color="content.secondary" />
          <Icon name="check" size={24} color="content.primary" className="text-content-success" />
        </Row>
      </Specimen>
    </>
  ),
};
