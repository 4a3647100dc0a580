/*
 * Checks the logo upload in its two stages, signing by the server and then posting to the image
 * host, with both ends faked.
 */
import { act, renderHook } from '@testing-library/react-native';
import { CloudinaryRestApi } from '@/lib/rest/imageHost';
import { Common_GetCloudinaryUploadInfoDocument as SIGN_UPLOAD } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { useUploadBusinessEntityLogo } from './useUploadBusinessEntityLogo';

const FILE = { name: 'logo.png', type: 'image/png', uri: 'file:///logo.png' };

async function setUp(errors: { message: string } | null, publicId: string) {
  // The spy outlives a single test, so earlier calls are cleared; otherwise the last test would
  // find the posts of those before it.
  const post = jest.spyOn(CloudinaryRestApi, 'post').mockClear();
  post.mockResolvedValue({ status: 200, data: { public_id: publicId } });
  // The signing answer carries a path even when it has errors, so the refusal test proves that
  // `upload` looks at the errors and not just for a missing path.
  const { wrapper, requestsOf } = await createTestApp({
    answers: [answer(SIGN_UPLOAD, { getCloudinaryUploadInfo: { info: { path: '/upload' }, errors } })],
  });
  const { result } = await renderHook(useUploadBusinessEntityLogo, { wrapper });
  return { upload: result.current.upload, post, requestsOf };
}

// The second row covers a host that answers without a usable id, which has to come out as null.
test.each([
  ['picture-1', 'picture-1'],
  ['', null],
])('a logo that the image host calls %j resolves to %j', async (publicId, expected) => {
  const { upload, post, requestsOf } = await setUp(null, publicId);
  const onUploadProgress = jest.fn();

  await act(() => expect(upload(FILE, onUploadProgress)).resolves.toBe(expected));
  expect(requestsOf(SIGN_UPLOAD)).toEqual([{ input: { entityType: 'businessEntity' } }]);
  // The path comes from the signing answer, which shows that the two stages are connected.
  expect(post).toHaveBeenCalledWith('/upload', expect.any(FormData), { onUploadProgress });
});

test('nothing is sent to the image host when the server refuses to sign', async () => {
  const { upload, post } = await setUp({ message: 'No.' }, 'picture-1');
  await act(() => expect(upload(FILE)).rejects.toThrow('Failed to sign upload'));
  expect(post).not.toHaveBeenCalled();
});
