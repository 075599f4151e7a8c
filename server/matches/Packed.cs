using System.Buffers;
using System.IO.Compression;

namespace Vantrel.Server;

/// <summary>Records as short texts, for what is kept by the thousand and seldom read.</summary>
static class Packed
{
    /// <summary>A fifth smaller than the fastest packing, and hardly slower.</summary>
    const int Quality = 3;

    /// <summary>As far back as the packer looks: two to the power of this, in bytes.</summary>
    const int Window = 17;

    public static string Write(object record)
    {
        var text = new ArrayBufferWriter<byte>();
        record.EncodeToJson(text, brief: true);
        byte[] packed = ArrayPool<byte>.Shared.Rent(BrotliEncoder.GetMaxCompressedLength(text.WrittenCount));
        // all at once, since a stream makes ready for much more
        BrotliEncoder.TryCompress(text.WrittenSpan, packed, out int length, Quality, Window);
        string written = Convert.ToBase64String(packed, 0, length);
        ArrayPool<byte>.Shared.Return(packed);
        return written;
    }

    public static T Read<T>(string text) where T : class, new()
    {
        using var unpacked = new StreamReader(new BrotliStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress));
        return Json.CreateFromJson<T>(unpacked.ReadToEnd());
    }
}
