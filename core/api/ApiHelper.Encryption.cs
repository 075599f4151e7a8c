using System.Text;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Engines;
using Org.BouncyCastle.Crypto.Modes;
using Org.BouncyCastle.Crypto.Paddings;
using Org.BouncyCastle.Crypto.Parameters;

namespace Vantrel.Core;

public static partial class ApiHelper
{
    /// <summary>
    /// The cipher of match results: Rijndael with blocks of 256 bits, which is not AES, in CBC mode. Client and server
    /// share the key and the initialisation vector, texts of 32 characters.
    /// </summary>
    public sealed class Encryption(string key, string iv)
    {
        public const string DefaultKey = "pitch-Roller!47_silly-Mid-On:902";
        public const string DefaultIV = "covers+Off&Light-Meter=Good_1536";

        /// <summary>The cipher that the settings VANTREL_RESULT_KEY and VANTREL_RESULT_IV ask for.</summary>
        /// <exception cref="FormatException">One of them hasn't 32 characters.</exception>
        public static Encryption Of(Func<string, string?> settings) =>
            new(settings("VANTREL_RESULT_KEY") ?? DefaultKey, settings("VANTREL_RESULT_IV") ?? DefaultIV);

        readonly ParametersWithIV parameters = new(new KeyParameter(Bytes(key)), Bytes(iv));

        /// <summary>The Base64 text of the enciphered text, which has to be plain ASCII.</summary>
        public string encryptString(string text) =>
            Convert.ToBase64String(Cipher(encrypt: true).DoFinal(Encoding.ASCII.GetBytes(text)));

        /// <summary>The text behind a cipher text; null when this key didn't make it.</summary>
        public string? decryptString(string cipher_text)
        {
            try
            {
                return Encoding.ASCII.GetString(Cipher(encrypt: false).DoFinal(Convert.FromBase64String(cipher_text)));
            }
            catch (Exception fault) when (fault is FormatException or CryptoException)
            {
                return null;
            }
        }

        PaddedBufferedBlockCipher Cipher(bool encrypt)
        {
            var cipher = new PaddedBufferedBlockCipher(new CbcBlockCipher(new RijndaelEngine(256)), new Pkcs7Padding());
            cipher.Init(encrypt, parameters);
            return cipher;
        }

        static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text) is { Length: 32 } bytes
            ? bytes : throw new FormatException("The key of results and its initialisation vector have 32 characters each");
    }
}
