using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Reflection;
using Topten.RichTextKit;

namespace Vantrel.Stage;

/// <summary>The game's fonts, found by face; letters that they lack come from the system's.</summary>
sealed class Fonts : FontMapper
{
    const string Package = "Inter", Archive = "!AvaloniaResources";

    static readonly ConcurrentDictionary<string, SKTypeface> faces = [];
    static readonly Lazy<Assembly> package = new(LoadPackage);

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => style.FontFamily switch
    {
        nameof(Face.Text) => Inter("Regular"),
        nameof(Face.TextMedium) => Inter("Medium"),
        nameof(Face.TextBold) => Inter("SemiBold"),
        nameof(Face.Figures) or nameof(Face.FiguresItalic) => Inter("Bold"),
        _ => base.TypefaceFromStyle(style, ignoreFontVariants),
    };

    static SKTypeface Inter(string weight) => faces.GetOrAdd(weight, Load);

    /// <summary>The package keeps its files in one resource: the length of an index, the index, then the files.</summary>
    static SKTypeface Load(string weight)
    {
        using var archive = package.Value.GetManifestResourceStream(Archive)!;
        var length = new byte[4];
        archive.ReadExactly(length);
        var head = new byte[BinaryPrimitives.ReadInt32LittleEndian(length)];
        archive.ReadExactly(head);
        using var index = new BinaryReader(new MemoryStream(head));
        index.ReadInt32();
        for (int files = index.ReadInt32(); files > 0; files--)
        {
            var (path, at, size) = (index.ReadString(), index.ReadInt32(), index.ReadInt32());
            if (path != $"/Assets/Inter-{weight}.ttf") continue;
            var file = new byte[size];
            archive.Position = length.Length + head.Length + at;
            archive.ReadExactly(file);
            return SKTypeface.FromStream(new MemoryStream(file));
        }
        throw new FileNotFoundException($"Inter-{weight}.ttf");
    }

    /// <summary>The package's DLL lies in this one, so that whatever uses the stage has the fonts.</summary>
    static Assembly LoadPackage()
    {
        using var dll = typeof(Fonts).Assembly.GetManifestResourceStream(Package)!;
        var bytes = new byte[dll.Length];
        dll.ReadExactly(bytes);
        return Assembly.Load(bytes);
    }
}
