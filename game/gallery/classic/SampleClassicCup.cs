/*
 * Supplies the alliance cup with an overview, a group table and knockout rounds that tell one
 * consistent story. Alliances are given as indexes into names, and the Create methods turn them
 * into series, days and ties. OpenPage pairs each document with its request. The static documents
 * call these methods while the class is being set up, so names has to stay above them.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the classic page of the alliance cup.</summary>
static class SampleClassicCup
{
    /// <summary>
    /// Days are counted from here: CreateDay and CreateTie add day * Sample.Day.
    /// </summary>
    const int Start = 1_763_233_200;

    /// <summary>
    /// The index is the alliance's number and its id is one higher. The first four make up the
    /// group.
    /// </summary>
    static readonly string[] names =
    [
        "Southern Lights",
        "Night Watch",
        "The Long Room",
        "Floppy Hats",
        "সবুজ সংঘ",
        "Saint Christopher & Nevis United",
    ];

    static AllianceInCup CreateAlliance(int number, int wins = 0) =>
        new()
        {
            Id = number + 1,
            Name = names[number],
            Wins = wins,
        };

    /// <summary>
    /// The id comes from the pair: 0 and 3 give 4, 1 and 5 give 16. It stays unique while indexes
    /// are below ten. The three matches are the same in every series, whatever wins are passed.
    /// </summary>
    static AllianceCupFixture CreateSeries(int a, int winsA, int b, int winsB) =>
        new()
        {
            Id = a * 10 + b + 1,
            AllianceADetails = CreateAlliance(a, winsA),
            AllianceBDetails = CreateAlliance(b, winsB),
            ShowLendButton = true,
            CanChallenge = true,
            Matches =
            [
                SampleLeague.CreateMatch(4, 7, "181/5", "177/8", ended: true),
                SampleLeague.CreateMatch(2, 1, "139/8", "142/6", ended: true),
                SampleLeague.CreateMatch(3, 6, "142/6", "87/10", ended: true),
            ],
        };

    static AllianceCupFixtureDay CreateDay(string title, int day, params AllianceCupFixture[] series) =>
        new()
        {
            Title = title,
            MatchDayStartTime = Start + day * Sample.Day,
            Fixtures = [.. series],
        };

    /// <summary>
    /// Multiples of three on one side and one more on the other never meet, so a tie has two
    /// different logos: 0 against 3 gives logo_0 and logo_10.
    /// </summary>
    static AllianceCupTreeFixture CreateTie(int a, int winsA, int b, int winsB, int day) =>
        new()
        {
            AllianceAId = a + 1,
            AllianceAName = names[a],
            AllianceALogoUrl = $"logo_{a * 3}",
            AllianceAWins = winsA,
            AllianceBId = b + 1,
            AllianceBName = names[b],
            AllianceBLogoUrl = $"logo_{b * 3 + 1}",
            AllianceBWins = winsB,
            SeriesStartTime = Start + day * Sample.Day,
            MatchDayId = 1,
        };

    /// <summary>
    /// The semi-finals repeat the pairs, wins and day of the knockouts below, so change both
    /// together.
    /// </summary>
    static readonly AllianceCupOverviewData overview = new()
    {
        Title = "Alliance Cup",
        SubTitle = "Semi-final is on",
        ShowGroupTab = true,
        ShowKnockoutTab = true,
        TimeLeft = 8054,
        Rules = "Challenge a club each day.",
        Rewards = "A trophy.",
        Tree = new() { ShowTree = true, SemiFinals = [CreateTie(0, 4, 3, 2, 9), CreateTie(1, 0, 5, 2, 9)] },
    };

    /// <summary>
    /// The table is worked out from the position: the first has 3 wins, 6 points and a rate of
    /// 1.24, the fourth no wins, no points and -.26. It is therefore in order already.
    /// </summary>
    static readonly AllianceCupGroupData group = new()
    {
        GroupAllianceData =
        [
            .. names
                .Take(4)
                .Select(
                    (name, i) =>
                        new AllianceInCup
                        {
                            Id = i + 1,
                            Name = name,
                            SeriesPlayed = 3,
                            Wins = 3 - i,
                            Losses = i,
                            Points = 6 - 2 * i,
                            NetRunRate = 1.24f - .5f * i,
                        }
                ),
        ],
        FixtureDays =
        [
            CreateDay("Day 1", 4, CreateSeries(0, 3, 1, 2), CreateSeries(2, 1, 3, 1)),
            CreateDay("Day 2", 5, CreateSeries(0, 0, 2, 0), CreateSeries(1, 0, 3, 0)),
        ],
    };

    static readonly AllianceCupKnockoutData knockouts = new()
    {
        FixtureDays = [CreateDay("Semi-final", 9, CreateSeries(0, 4, 3, 2), CreateSeries(1, 0, 5, 2))],
    };

    /// <param name="presses">The buttons to press once the page is open.</param>
    public static GamePage OpenPage(params string[] presses) =>
        new(
            new ToAllianceCup(),
            (ApiHelper.GetAllianceCupOverview(), overview),
            (ApiHelper.GetAllianceCupGroup(), group),
            (ApiHelper.GetAllianceCupKnockouts(), knockouts),
            (ApiHelper.GetAllianceMatchDayMatches(0), CreateSeries(0, 4, 3, 2))
        )
        {
            Manager = SampleAlliances.Viewer,
            Presses = presses,
        };
}
