/*
 * Checks which texts a group of three avatars shows under different caps, with a null child that
 * must not be counted.
 */
import { render, screen } from '@testing-library/react-native';
import { QelAvatar } from './QelAvatar';
import { QelAvatarGroup } from './QelAvatarGroup';

// A cap of 1 leaves two of three over, hence '+2'.
test.each([
  [undefined, ['MO', 'E', 'AC']],
  [3, ['MO', 'E', 'AC']],
  [1, ['MO', '+2']],
  [-1, ['+3']],
])('with max %s the group shows %j', async (max, shown) => {
  await render(
    <QelAvatarGroup max={max}>
      <QelAvatar name="maya okafor" />
      {null}
      <QelAvatar name=" Eli " />
      <QelAvatar name="Ana de la Cruz" />
    </QelAvatarGroup>,
  );
  expect(screen.getAllByText(/./).map((text) => text.props.children)).toEqual(shown);
});
