using System.Globalization;

namespace Vantrel.Core;

/// <summary>Numbers, money, times and cut texts.</summary>
public static partial class AppHelper
{
    /// <summary>The first <paramref name="limit"/> characters and "..", when the text is longer than that.</summary>
    public static string getTruncatedString(string name, int limit)
    {
        if (name.Length <= limit) return name;
        var text = new StringInfo(name);
        return text.LengthInTextElements <= limit ? name : text.SubstringByTextElements(0, limit) + "..";
    }
}
