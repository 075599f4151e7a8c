/*
 * Holds the result of a match and converts it to an enciphered text and back. Encipher writes the
 * fields as a query string and encrypts it; Decipher decrypts, parses and fills a new object by
 * way of JSON, then enciphers that again to compare. A new field therefore needs an entry in
 * Encipher whose key equals the field's name.
 */
using System.Web;

namespace Vantrel.Core;

/// <summary>The figures of a match that was played in the client, which travel to the server enciphered.</summary>
public sealed class CaptainModeResult
{
    public int home_team_total;
    public int away_team_total;
    public int home_team_wickets;
    public int away_team_wickets;
    public int first_innings_balls_bowled;
    public int second_innings_balls_bowled;
    public int winner_id;
    public int first_batting_team;
    public bool is_navigating_between_pages;
    public string quest_type = "";
    public int quest_points_earned;

    public string Encipher(ApiHelper.Encryption cipher) => cipher.encryptString(ApiHelper.getParamString(
    [
        ("home_team_total", home_team_total), ("away_team_total", away_team_total),
        ("home_team_wickets", home_team_wickets), ("away_team_wickets", away_team_wickets),
        ("first_innings_balls_bowled", first_innings_balls_bowled),
        ("second_innings_balls_bowled", second_innings_balls_bowled),
        ("winner_id", winner_id), ("first_batting_team", first_batting_team),
        ("is_navigating_between_pages", is_navigating_between_pages),
        ("quest_type", quest_type), ("quest_points_earned", quest_points_earned),
    ]));

    /// <summary>Null when the text is no whole report under this cipher's key.</summary>
    public static CaptainModeResult? Decipher(string encrypted_data, ApiHelper.Encryption cipher)
    {
        if (cipher.decryptString(encrypted_data) is not { } text) return null;
        var fields = HttpUtility.ParseQueryString(text);
        // Text without an equals sign is parsed under a null key, which OfType drops, because a
        // dictionary accepts no null keys.
        var values = fields.AllKeys.OfType<string>().ToDictionary(key => key, key => fields[key]);
        var result = Json.createFromJSON<CaptainModeResult>(values.encodeToJSON());
        // The comparison demands all eleven fields in Encipher's order: a text with just
        // "winner_id=5" gets the other ten added and no longer matches. It relies on the cipher
        // giving equal output for equal text.
        return result.Encipher(cipher) == encrypted_data ? result : null;
    }
}
