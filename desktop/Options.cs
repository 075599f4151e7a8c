/*
 * Turns the words of the command line into one Options object for Program. Read walks the words
 * once with a single enumerator, which its local functions Value and Rest move on as well, so an
 * option's value is never looked at as an option. Address and Measure check the text before it is
 * stored. Whatever can't be used ends in a FormatException whose message Program prints.
 */
using System.Globalization;
using Vantrel.Core;

namespace Vantrel.Desktop;

/// <summary>What the program is told on its command line.</summary>
sealed class Options
{
    public const string Help = """
        Vantrel: run a cricket club.

          --data FOLDER   keeps settings and saved games there
          --server URL    plays on another server than the one on this machine
          --size WxH      opens the window in this size, for example 540x960
          --gl            draws with the graphics card
          --gallery       shows what the game is drawn with
          --pictures FOLDER [NAME ...]
                          writes pictures of all pages and drawn things, or of those named, and ends
          --measure       tells how fast the game starts and what it costs at rest, and ends
          --help          shows this text
        """;

    /// <summary>
    /// Stays in force without --data. Folder is worked out from this and Server at each read, so
    /// --data and --server may come in either order.
    /// </summary>
    string data = UserFolder.Of("Vantrel");

    /// <summary>Every server has managers of its own, so what the game stores for one is no use for another.</summary>
    public string Folder => Server == null ? data : AppHelper.getFileFullPath(data, "servers/" + new Uri(Server).Authority);

    /// <summary>The address of another server, without a closing slash.</summary>
    public string? Server { get; private set; }
    /// <summary>
    /// Null without --size; Program then takes the window's place from the preferences.
    /// </summary>
    public WindowPlace? Size { get; private set; }
    public bool Gl { get; private set; }
    public bool Gallery { get; private set; }
    public bool Measures { get; private set; }
    public bool AsksForHelp { get; private set; }

    /// <summary>Where to write pictures of the pages, in place of playing.</summary>
    public string? Pictures { get; private set; }
    /// <summary>
    /// Empty if no names follow the folder.
    /// </summary>
    public IReadOnlyList<string> PictureNames { get; private set; } = [];

    /// <exception cref="FormatException">An option that there is not, or one without its value.</exception>
    public static Options Read(IEnumerable<string> words)
    {
        var options = new Options();
        // Value and Rest must share this enumerator with the loop: the words they take are then
        // skipped here.
        using var word = words.GetEnumerator();
        while (word.MoveNext())
            switch (word.Current)
            {
                case "--data": options.data = Path.GetFullPath(Value()); break;
                case "--server": options.Server = Address(Value()); break;
                case "--size": options.Size = Measure(Value()); break;
                case "--gl": options.Gl = true; break;
                case "--gallery": options.Gallery = true; break;
                case "--pictures":
                    options.Pictures = Path.GetFullPath(Value());
                    // Takes all words that are left, so --pictures has to be the last option: in
                    // "--pictures out --gl", "--gl" becomes a picture name.
                    options.PictureNames = Rest();
                    break;
                case "--measure": options.Measures = true; break;
                case "--help" or "-h": options.AsksForHelp = true; break;
                default: throw new FormatException($"There is no option {word.Current}");
            }
        return options;

        string Value()
        {
            // Kept before moving on, because Current no longer gives the option's name for the
            // message afterwards.
            string option = word.Current;
            return word.MoveNext() ? word.Current : throw new FormatException($"{option} needs a value");
        }

        List<string> Rest()
        {
            var rest = new List<string>();
            while (word.MoveNext()) rest.Add(word.Current);
            return rest;
        }
    }

    /// <summary>
    /// The scheme is checked too, since "localhost:7283" also parses as an absolute address, with
    /// "localhost" as its scheme.
    /// </summary>
    static string Address(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? text.TrimEnd('/') : throw new FormatException($"{text} is no address such as http://localhost:7283");

    /// <summary>
    /// NumberStyles.None lets only digits through, so signs and spaces fail. "540x960" gives 540
    /// and 960; "179x960" is too narrow, and "540x960x2" has three parts.
    /// </summary>
    static WindowPlace Measure(string text) =>
        text.Split('x') is [var width, var height]
        && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out int w) && w is >= 180 and <= 8000
        && int.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out int h) && h is >= 320 and <= 8000
            ? new(w, h) : throw new FormatException($"{text} is no size such as 540x960");
}
