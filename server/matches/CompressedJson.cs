using System.Buffers;
using System.IO.Compression;

namespace Vantrel.Server;

/// <summary>Compresses records to short strings, for data that is stored in large amounts and rarely read.</summary>
static class CompressedJson
{
    /// <summary>
    /// The compression level. The result is a fifth smaller than at the fastest level, and takes hardly any longer.
    /// </summary>
    const int Quality = 3;

    /// <summary>The size of the compression window, as a power of two in bytes.</summary>
    const int Window = 17;

    public static string Write(object record)
    {
        var text = new ArrayBufferWriter<byte>();
        record.EncodeToJson(text, brief: true);
        byte[] packed = ArrayPool<byte>.Shared.Rent(BrotliEncoder.GetMaxCompressedLength(text.WrittenCount));
        // compressed in one call, because a stream would allocate much more
        BrotliEncoder.TryCompress(text.WrittenSpan, packed, out int length, Quality, Window);
        string written = Convert.ToBase64String(packed, 0, length);
        ArrayPool<byte>.Shared.Return(packed);
        return written;
    }

    public static T Read<T>(string text)
        where T : class, new()
    {
        using var unpacked = new StreamReader(
            new BrotliStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress)
        );
        return Json.CreateFromJson<T>(unpacked.ReadToEnd());
    }
}
