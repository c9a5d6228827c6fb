/*
 * Pins down the AES, DES and MD5 helpers by round trips, by fixed ciphertexts and by how they
 * fail, so that a change cannot make stored or sent data unreadable unnoticed.
 */
namespace Tests.Core;

using NorPlugin.Security;

public class CipherTests
{
    private const string Key = "0123456789abcdef0123456789abcdef", Iv = "fedcba9876543210";

    /// <summary>
    /// The length is that of the Base64 text. 16 bytes fill one block and give 24 characters; 17
    /// bytes need two blocks and give 44; the four Chinese characters are 12 bytes and fit in one.
    /// </summary>
    [Theory]
    [InlineData("sixteen bytes ok", 24)]
    [InlineData("seventeen bytes !", 44)]
    [InlineData("角色扮演", 24)]
    public void AesTextForm_pads_with_zeros_only_where_needed(string text, int length)
    {
        var cipher = AESUtil.Encrypt(text, Key, Iv);
        Assert.Equal(length, cipher.Length);
        Assert.Equal(text, AESUtil.Decrypt(cipher, Key, Iv));
        // Decryption strips trailing zeros, so zeros that belonged to the text are lost too.
        Assert.Equal(text, AESUtil.Decrypt(AESUtil.Encrypt(text + "\0\0", Key, Iv), Key, Iv));
    }

    [Fact]
    public void Known_ciphertexts_stay_readable()
    {
        // Made with OpenSSL: aes-256-cbc, aes-256-cbc with the blank-padded key, des-cbc.
        Assert.Equal("9tB988iMhQj7We3XGhBIXA==", AESUtil.Encrypt("hello", Key, Iv));
        Assert.Equal("ddNZO18WSJ7rcao+jLZH1Q==", Convert.ToBase64String(AESUtil.Encrypt("hello"u8.ToArray(), "short", "iv")!));
        Assert.Equal("9GxQvERTbMU=", DESUtil.Encrypt("hello", "12345678", "87654321"));
        Assert.Equal("5d41402abc4b2a76b9719d911017c592", MD5Util.GetMD5("hello"));
    }

    [Fact]
    public void A_wrong_key_gives_nothing_in_the_byte_form_and_raises_in_the_others()
    {
        var bytes = "some data that fills more than a block"u8.ToArray();
        Assert.Null(AESUtil.Decrypt(AESUtil.Encrypt(bytes, "right", "iv")!, "wrong", "iv"));
        Assert.ThrowsAny<Exception>(() => AESUtil.Decrypt("not base64!", Key, Iv));
        Assert.ThrowsAny<Exception>(() => DESUtil.Decrypt(DESUtil.Encrypt(bytes, "12345678", "87654321"), "abcdefgh", "87654321"));
    }
}
