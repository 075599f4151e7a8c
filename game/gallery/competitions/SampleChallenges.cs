/*
 * Prepares the pages for challenging one fixed rival club and for playing a run of quick matches
 * against it. Offer is the base: OpenPage gives it to three requests, OpenRequestedPage adds the
 * reason why no request can be sent, and Series borrows its pitches. OpenBlitz works differently,
 * because its answers change: a counter kept by the page's lambda supplies a number, and
 * CreateResult turns that number into a match. The rival object is shared by all of them, while
 * the pages and lists around it are built anew.
 */
namespace Vantrel.Game;

/// <summary>Sample data for challenging another club, and for the results of a blitz against it.</summary>
static class SampleChallenges
{
    /// <summary>
    /// The own score comes first, then the rival's. CreateResult picks the winner by position, so
    /// entries 2 and 6 must stay defeats (148 against 149, 155 against 161) and entry 4 a tie (159
    /// each).
    /// </summary>
    static readonly (string, string)[] scores =
    [
        ("164/1", "163/5"),
        ("171/3", "152/4"),
        ("148/5", "149/2"),
        ("180/2", "166/3"),
        ("159/4", "159/3"),
        ("177/1", "170/4"),
        ("155/5", "161/2"),
        ("168/2", "144/5"),
        ("190/0", "171/4"),
        ("162/3", "160/5"),
    ];

    /// <summary>The next ten full quarters of an hour.</summary>
    static IEnumerable<long> Times
    {
        get
        {
            const int Quarter = 15 * 60;
            // Integer division drops the part of the quarter that has already passed. At 1000
            // seconds current is 1, and the times run from 1800 to 9900. At exactly 1800 the first
            // time is 2700, so the present moment is not among them.
            long current = TimeProvider.System.UnixSeconds / Quarter;
            return Enumerable.Range(1, 10).Select(i => (current + i) * Quarter);
        }
    }

    /// <summary>
    /// Id 2 is repeated as a literal in the routes, in GetInstantMatchOptions and in HostChoices,
    /// so a new id has to be changed there too.
    /// </summary>
    static readonly Team rival = new()
    {
        Id = 2,
        Name = Sample.Flames.Name,
        User = new() { ClubLogoUrl = $"logo_{Sample.Flames.Crest}", TeamName = Sample.Flames.Name },
    };

    /// <summary>
    /// Each read builds a new page, with times counted from that moment, so a caller may change its
    /// own copy. ChallengedTeam still points to the shared rival.
    /// </summary>
    public static TeamPage Offer =>
        new()
        {
            CurrentUserData = SampleGame.Manager,
            ChallengedTeam = rival,
            RivalTeamId = rival.Id,
            RivalTeamName = rival.Name,
            DefaultGlintcoinCost = 1,
            ChallengedTeamShirtType = 3,
            IsWinCounted = true,
            ChanceOfWinning = 43,
            RevengeMessage = "They beat us by 3 wickets, manager. Choose a pitch we like better!",
            PitchChoices =
            [
                new()
                {
                    Id = 1,
                    Name = "Flat pitch",
                    Description = "True bounce and no turn: a day for batsmen.",
                },
                new()
                {
                    Id = 2,
                    Name = "Sporting pitch",
                    Description = "Something in it for everybody.",
                },
                new()
                {
                    Id = 3,
                    Name = "Green pitch",
                    Description = "Grass and moisture: the ball seams about.",
                },
                new()
                {
                    Id = 4,
                    Name = "Crumbling pitch",
                    Description = "Dry and cracked: the ball grips and turns.",
                },
            ],
            TimeSlots = [.. Times.Select(time => new ChallengeTimeSlot { Value = $"{time}", Timestamp = time })],
            HostChoices =
            [
                new() { TeamId = SampleGame.Manager.TeamId, Label = "Harbour Oval" },
                new() { TeamId = 2, Label = "Flames Park" },
            ],
            BountyChoices = [.. Bounties.Select(bounty => new ChallengeBountyChoice { Label = bounty })],
            StakeChoices = [new() { Glintcoins = 0 }, new() { Glintcoins = 1 }, new() { Glintcoins = 2 }],
        };

    /// <summary>The challenge page when there is already an open request between the two clubs.</summary>
    public static GamePage OpenRequestedPage()
    {
        // Held in a local because a second read of Offer would build another page, without the
        // message.
        var offer = Offer;
        offer.WhyNoRequest = $"You and {rival.Name} already have an open request. It's in your inbox.";
        return new(new ToChallenge(2, "Challenge"), (ApiHelper.GetExhibitionOptions(0), offer));
    }

    static string[] Bounties => ["None", "10K", "25K", "50K", "100K"];

    /// <summary>
    /// The three requests get their data whatever kind is, since kind only goes into the route.
    /// </summary>
    public static GamePage OpenPage(string kind) =>
        new(
            new ToChallenge(2, kind),
            (ApiHelper.GetExhibitionOptions(0), Offer),
            (ApiHelper.GetFriendlyOptions(0), Offer),
            (ApiHelper.GetInstantMatchOptions(2), Offer)
        );

    /// <summary>
    /// The times stay plain numbers here, while Offer wraps each one as both text and number.
    /// Pitches are reduced to Id and Name.
    /// </summary>
    public static SeriesTermsData Series =>
        new()
        {
            CurrentUserData = SampleGame.Manager,
            ChallengedTeam = rival,
            TimeSlots = [.. Times],
            IsAfterQualifiers = true,
            PitchTypes = Offer.PitchChoices.ConvertAll(pitch => new PitchOption { Id = pitch.Id, Name = pitch.Name }),
            BountyChoices = [.. Bounties.Select(bounty => new LabelledNumber { Label = bounty })],
        };

    public static GamePage OpenBlitz()
    {
        // Each opened page has its own counter, which goes up after an answer. The tenth answer
        // uses number 9, and the eleventh starts again at 0.
        int played = 0;
        return new(
            new ToBlitz(2, rival.Name, rival.User.ClubLogoUrl, scores.Length, Fee: 1),
            new CannedAnswer(ApiHelper.PlayBlitzMatches(0, 0, 0, 0, 0, 0).Path, _ =>
                CreateResult(played++ % scores.Length)
            )
        );
    }

    /// <param name="number">The number of the match, starting at 0.</param>
    static BlitzData CreateResult(int number)
    {
        int own = SampleGame.Manager.TeamId;
        var (ownScore, rivalScore) = scores[number];
        // A tie has no winning club, so it gets Match.NoTeam instead of an id.
        var (winner, result) = number switch
        {
            2 or 6 => (rival.Id, "Lost by 3 wickets"),
            4 => (Match.NoTeam, "Match tied"),
            _ => (own, "Won by 12 runs"),
        };
        // Falls from 9 for number 0 to 0 for number 9. Only that last match sets
        // SecondsUntilRested to 900.
        int matchesLeft = scores.Length - 1 - number;
        var achievement = new AchievementProgress
        {
            Title = "Challenger",
            CurrentValue = 71 + number,
            MaxValue = 100,
            Increase = 1,
            TypeImageUrl = "Achievements/win_2",
        };
        // Even numbers bring a level gain: 0, 2, 4, 6 and 8 pick players 0, 2, 1, 0 and 2. For
        // number 5 AchievementGains is null, not an empty list.
        return new()
        {
            Matches =
            [
                new()
                {
                    HomeTeamId = own,
                    AwayTeamId = rival.Id,
                    WinnerTeamId = winner,
                    HomeTeamScore = ownScore,
                    AwayTeamScore = rivalScore,
                    ResultMessage = result,
                },
            ],
            LevelGains =
                number % 2 == 0 ? [new() { PlayerName = Sample.Players[number % 3].Name, MatchesCount = 1 }] : [],
            MatchesLeft = matchesLeft,
            SecondsUntilRested = matchesLeft > 0 ? 0 : 900,
            AchievementGains = number == 5 ? null : [achievement],
        };
    }
}
