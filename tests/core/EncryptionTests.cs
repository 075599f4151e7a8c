/*
 * Checks the cipher that carries match reports, and the report's own text form inside it. The
 * tests share one cipher with fixed keys, encrypt with it and read the result back, either as
 * plain text or through CaptainModeResult.Decipher.
 */
namespace Vantrel.Core.Tests;

public class EncryptionTests
{
    static readonly ApiHelper.Encryption cipher = new(new('k', 32), new('v', 32));

    /// <summary>
    /// Padding is added even to a text that fills its block: 31 characters fit into 32 bytes, but
    /// 32 need a second block and give 64.
    /// </summary>
    [Theory]
    [InlineData(0, 32)]
    [InlineData(31, 32)]
    [InlineData(32, 64)]
    public void Texts_are_padded_to_blocks_of_32_bytes(int length, int bytes)
    {
        string text = new('x', length), enciphered = cipher.encryptString(text);
        Assert.Equal(bytes, Convert.FromBase64String(enciphered).Length);
        Assert.Equal(text, cipher.decryptString(enciphered));
    }

    [Fact]
    public void A_match_report_arrives_with_the_same_figures()
    {
        var result = new CaptainModeResult
        {
            home_team_total = 61, away_team_total = 58, home_team_wickets = 2, away_team_wickets = 4,
            first_innings_balls_bowled = 30, second_innings_balls_bowled = 29, winner_id = 7, first_batting_team = 8,
            is_navigating_between_pages = true, quest_type = "six & four", quest_points_earned = 5,
        };
        var address = ApiHelper.endCaptainModeF5PoolMatch(3, result.Encipher(cipher));
        string sent = address.Parameters.Single(parameter => parameter.Key == "encrypted_data").Value!;

        // The deciphered text is a query: the flag is written as 1, and the & within quest_type is
        // escaped, or it would split the value in two.
        Assert.Equal(
            "home_team_total=61&away_team_total=58&home_team_wickets=2&away_team_wickets=4&first_innings_balls_bowled=30&" +
            "second_innings_balls_bowled=29&winner_id=7&first_batting_team=8&is_navigating_between_pages=1&" +
            "quest_type=six%20%26%20four&quest_points_earned=5", cipher.decryptString(sent));
        Assert.Equal(result.encodeToJSON(), CaptainModeResult.Decipher(sent, cipher)!.encodeToJSON());
    }

    [Fact]
    public void What_is_no_report_is_told_apart()
    {
        // In turn: no text, no Base64, Base64 of three bytes, which is no whole block, an
        // enciphered empty text, a report lacking most fields, a malformed pair, and a report
        // enciphered with another key. Decipher must answer null to them and not throw.
        string[] texts = ["", "?", "AAAA", cipher.encryptString(""), cipher.encryptString("winner_id=7"), cipher.encryptString("a&=b"),
            new CaptainModeResult().Encipher(new(new('K', 32), new('v', 32)))];
        Assert.All(texts, text => Assert.Null(CaptainModeResult.Decipher(text, cipher)));
    }
}
