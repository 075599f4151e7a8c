using System.IO.Compression;
using System.Text;

namespace Vantrel.Server;

/// <summary>Records as short texts, for what is kept by the thousand and seldom read.</summary>
static class Packed
{
    /// <summary>A quarter smaller than the fastest packing, and hardly slower.</summary>
    static readonly BrotliCompressionOptions well = new() { Quality = 5 };

    public static string Write(object record)
    {
        using var packed = new MemoryStream();
        using (var packer = new BrotliStream(packed, well)) packer.Write(Encoding.UTF8.GetBytes(record.EncodeToJson(brief: true)));
        return Convert.ToBase64String(packed.ToArray());
    }

    public static T Read<T>(string text) where T : class, new()
    {
        using var unpacked = new StreamReader(new BrotliStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress));
        return Json.CreateFromJson<T>(unpacked.ReadToEnd());
    }
}
