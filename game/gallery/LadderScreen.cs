/*
 * Shows the ladder with three of six invented rivals, and opens the books with leaderboard,
 * rewards and matches above it. Build wires the buttons and calls Show, which hands the ladder its
 * data again whenever the button for new opponents has moved first. Read fills the books from the
 * same rivals and tiers, so the player's points and tier have to agree between Show, Read and the
 * tiers.
 */
namespace Vantrel.Game;

/// <summary>The five-over ladder with invented teams.</summary>
public sealed class LadderScreen : KeyScreen
{
    /// <summary>
    /// The count should stay a multiple of three: with six, first alternates between 0 and 3, and
    /// each step finds three full opponents.
    /// </summary>
    static readonly Team[] rivals =
    [
        Rival(Sample.Larks, "Mateo Rossi", 1420, 58.4f, 49, .2f),
        Rival(Sample.Forge, "Hanna Lindqvist", 1490, 82, 74.1f, .5f),
        Rival(Sample.Comets, "Dev Kapoor", 1575, 93, 88, .8f),
        Rival(Sample.Lanterns, "Aoife Byrne", 1398, 52, 61, .1f),
        Rival(Sample.Oaks, "Samuel Mensah", 1477, 79, 83, .5f),
        Rival(Sample.Royals, "Priya Raghunathan-Venkataraman", 1634, 96.5f, 91, .9f),
    ];

    /// <summary>
    /// The highest tier comes first. For example, i = 10 gives name II in ladder_group_4 with 1400
    /// to 1499 points, which is where the player's 1482 belong. The top tier, i = 17, has a maximum
    /// of 0 instead of 2199.
    /// </summary>
    static readonly List<F5LadderRewards> tiers =
    [
        .. Enumerable.Range(0, 18).Reverse().Select(i => new F5LadderRewards
        {
            name = AppHelper.numberToRoman(1 + i % 3), group_position = $"ladder_group_{1 + i / 3}", finance = 2_000 + i * 1_000, mrp = 10 + i * 3,
            minimum_ranking_points = 400 + i * 100, maximum_ranking_points = i == 17 ? 0 : 499 + i * 100,
        }),
    ];

    /// <summary>The page starts with what is on record about the ladder.</summary>
    public bool Reading { get; init; }

    readonly F5LadderView ladder = new() { Grow = 1 };
    int first;

    protected override Node Build()
    {
        Show();
        ladder.NewOpponentsButton.Pressed = () =>
        {
            first = (first + 3) % rivals.Length;
            Show();
        };
        ladder.Tier.Pressed = ladder.Tier.Rank.Pressed = Read;
        // Read is put off, because the page is still being built here.
        if (Reading) Screen!.Soon(Read);
        var bar = Bar(ladder.Title, ladder.Note, new Purse(Currency.Money, "2.45M"), new Purse(Currency.Glintcoins, "320"));
        return new Node { Children = [new Backdrop(), new Column { Children = [bar, ladder] }] };
    }

    void Show()
    {
        ladder.Show(new()
        {
            user_team = new()
            {
                name = "Harbour Hawks", batting_stars = 84, bowling_stars = 79, ranking_points = 1482, tier_name = "II", group_position = "ladder_group_4",
            },
            opponent_teams_data = [.. rivals.Skip(first).Take(3)],
            maximum_no_of_reward_winning_matches = 5, no_of_reward_winning_matches_left = 2, finance = 12_000, mrp = 40,
            f5_ladder_global_rank = 212, rules = "Win and climb.",
        });
        ladder.Tier.ShowWay(1482, tiers);
        // The handlers are set after each ladder.Show, so that whatever cards it then has lead to
        // the match.
        foreach (var card in ladder.Opponents) card.Play.Pressed = () => Open("match");
    }

    void Read()
    {
        var books = Screen!.Above.Add(new F5LadderBooksView());
        books.Cross.Pressed = books.Leave;
        // Six rivals repeat to fill 40 rows. Index 11, shown as place 12, is the marked row, and
        // ShowPlace below must use the same index.
        Team[] teams = [.. Enumerable.Range(0, 40).Select(i => rivals[i % rivals.Length])];
        books.Leaderboard.Show(teams, (row, team, i) => row.Show(team, i + 1, i == 11));
        books.Rewards.Show(tiers, (row, tier) => row.Show(tier, tier.minimum_ranking_points == 1400));
        // Odd points make team 1, the player's own, the winner, and even points give 0. The change
        // is measured from 1450, so 1420 points become -30.
        books.Matches.Show(rivals, (row, team) => row.Show(new()
        {
            home_team_id = 1, winner_team_id = team.ranking_points % 2, away_team_name = team.name, away_team_club_logo_url = team.user.club_logo_url,
            result_message = "Harbour Hawks win by 12 runs", ladder_ranking_points_change = team.ranking_points - 1450,
        }, own_team_id: 1));
        Screen.Soon(() => books.ShowPlace(11, change: 0));
    }

    static Team Rival(SampleClub club, string manager, int points, float batting, float bowling, float meter) => new()
    {
        name = club.Name, user = new() { user_name = manager, club_logo_url = $"logo_{club.Crest}" },
        ranking_points = points, batting_stars = batting, bowling_stars = bowling, meter_value = meter,
    };
}
