/*
 * Plays a match from a document made on the spot. Page builds the document, and OnStart hands it
 * as JSON to a GameManager that belongs to this screen and is also the node it shows. A loop then
 * watches game.match and leaves the screen once that is null.
 */
namespace Vantrel.Game;

/// <summary>A whole match between two invented clubs, in a game of its own that knows no server.</summary>
public sealed class SampleMatch(bool roulette) : KeyScreen
{
    /// <summary>
    /// Ids run from 1 to 6 and from 101 to 106. Side takes the first six of Sample.Players for
    /// firstId 1 and the next six otherwise, so that list needs twelve.
    /// </summary>
    const int PlayersASide = 6, FirstOfTheOthers = 101;

    /// <summary>
    /// Side picks by the player's index, so there must be at least PlayersASide entries.
    /// </summary>
    static readonly string[] styles = ["Off break", "Right-arm fast", "Leg break googly", "Left-arm medium", "Right-arm fast medium", "Slow left-arm orthodox"];

    readonly GameManager game = SampleGame.New();

    public MatchViewPage Data { get; init; } = Page();

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.loadMatchScene(new()
        {
            string_vals = { ["match_data"] = Data.encodeToJSON(), ["match_simulation_type"] = "LocalCaptMode" },
            bool_vals = { ["has_roulette_match"] = roulette },
        });
        // Has to start after loadMatchScene: if game.match were null at the first check, the
        // screen would go back at once.
        Run(async () =>
        {
            while (game.match != null) await Screen!.Time.RealSeconds(.2);
            Back();
        });
    }

    public static MatchViewPage Page()
    {
        var match = new Match
        {
            id = 1, home_team_id = 1, away_team_id = 2, type = "F5 Match", has_match_started = true, is_f5_captain_mode_match = true,
            home_team_name = Sample.Hawks.Name, home_team_club_logo_url = $"logo_{Sample.Hawks.Crest}", home_team_jersey_type = "4",
            away_team_name = Sample.Flames.Name, away_team_club_logo_url = $"logo_{Sample.Flames.Crest}", away_team_jersey_type = "12",
            home_team_batting_strength = 512, home_team_bowling_strength = 468, away_team_batting_strength = 497, away_team_bowling_strength = 530,
            home_team_user_name = "You", away_team_user_name = "Ada", stadium_name = "Harbour Oval", pitch_type = "Green", tickets_sold = 18400,
            home_team_players = Side(1), away_team_players = Side(FirstOfTheOthers),
        };
        for (int i = 0; i < PlayersASide; i++) match.away_team_match_order.batting_positions.Add(BattingPosition.create(i + 1, FirstOfTheOthers + i));
        // The id comes to 106 - over % 3, so overs 1 to 5 go to 105, 104, 106, 105 and 104. These
        // are the last three players, to whom Side gives the most bowling stars, and none of them
        // bowls two overs in a row.
        foreach (int over in Enumerable.Range(1, match.total_overs))
            match.away_team_match_order.bowling_positions.Add(BowlingPosition.create(over, FirstOfTheOthers + PlayersASide - 1 - over % 3, null));
        return new() { status = "SUCCESS", match = match, count_of_completed_f5_pool_matches = 1 };
    }

    /// <summary>The first are the better batsmen, the last the better bowlers.</summary>
    static List<Player> Side(int firstId) =>
    [
        .. Enumerable.Range(0, PlayersASide).Select(i => new Player
        {
            id = firstId + i, name = Sample.Players[firstId == 1 ? i : i + PlayersASide].Name, jersey_number = 3 + 7 * i, skill_index = 900 - 40 * i,
            batting_style = i % 3 == 1 ? "Left-hand" : "Right-hand", bowling_style = styles[i],
            batting_stars = 7.5f - i * .8f, batting_vs_seam_stars = 7.5f - i * .8f, batting_vs_spin_stars = 7 - i * .6f, bowling_stars = 2.5f + i * .9f,
        }),
    ];
}
