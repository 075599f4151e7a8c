/*
 * Turns two enciphered texts, one for batting and one for bowling, into four lists, one for each
 * side and skill. Decipher undoes the wrapping of each text through Fields, then Read collects the
 * JSON entries of a side by their index, and Place writes that index into the entry. A text that
 * can't be read makes the whole result null, never a part of it.
 */
using System.Collections.Specialized;
using System.Text;
using System.Text.Json;
using System.Web;

namespace Vantrel.Core;

/// <summary>The players' figures of a match that a client has played and reported, as the server reads them.</summary>
public sealed class ReportedFigures
{
    const int MostPlaces = 20;

    public List<BattingPosition> home_batting = [], away_batting = [];
    public List<BowlingPosition> home_bowling = [], away_bowling = [];

    /// <summary>Null when the texts aren't lists of figures under this cipher's key.</summary>
    public static ReportedFigures? Decipher(
        string encrypted_batting_positions, string encrypted_bowling_positions, ApiHelper.Encryption cipher)
    {
        try
        {
            var batting = Fields(encrypted_batting_positions, cipher);
            var bowling = Fields(encrypted_bowling_positions, cipher);
            return new()
            {
                home_batting = Read<BattingPosition>(batting, "batting_positions[home_team]", Place),
                away_batting = Read<BattingPosition>(batting, "batting_positions[away_team]", Place),
                home_bowling = Read<BowlingPosition>(bowling, "bowling_positions[home_team]", Place),
                away_bowling = Read<BowlingPosition>(bowling, "bowling_positions[away_team]", Place),
            };
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            // Other kinds of exception pass through to the caller.
            return null;
        }
    }

    static void Place(BattingPosition batsman, int index) => batsman.position = index;

    /// <summary>
    /// Overs count from 1, so index 0 is over 1, whereas a batsman's position is the index itself.
    /// </summary>
    static void Place(BowlingPosition bowler, int index) => bowler.over_number = index + 1;

    /// <summary>
    /// The layers come off in this order: cipher, Base64, ASCII, query string.
    /// </summary>
    static NameValueCollection Fields(string encrypted_positions, ApiHelper.Encryption cipher) =>
        HttpUtility.ParseQueryString(Encoding.ASCII.GetString(Convert.FromBase64String(
            cipher.decryptString(encrypted_positions) ?? throw new FormatException("not enciphered with this key"))));

    static List<T> Read<T>(NameValueCollection fields, string side, Action<T, int> place) where T : class, new()
    {
        var entries = new List<T>();
        // Looks only for indexes 0 to 20, which bounds the list whatever was sent. Gaps are passed
        // over without moving later entries: bowling entries 0 and 2 become overs 1 and 3.
        for (int i = 0; i <= MostPlaces; i++)
        {
            if (fields[$"{side}[{i}]"] is not { } json) continue;
            var entry = Json.createFromJSON<T>(json);
            place(entry, i);
            entries.Add(entry);
        }
        return entries;
    }
}
