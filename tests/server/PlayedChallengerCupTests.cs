namespace Vantrel.Server.Tests;

/// <summary>Tests what a Challenger Cup that has been played to the end has earned, and how pages show it.</summary>
public sealed class PlayedChallengerCupTests(PlayedChallengerCup finishedCup) : IClassFixture<PlayedChallengerCup>
{
    /// <summary>Stands for the Challenger Cup in requests about tournaments.</summary>
    const int ChallengerCupId = -1;

    GameClient Game => finishedCup.Game;
    World World => finishedCup.World;
    Cup Cup => finishedCup.Cup;

    int CountOwnWins() => finishedCup.OwnEntry.IsStillIn ? Cup.Rounds : finishedCup.OwnEntry.LostIn;

    /// <summary>A boost makes a club a little stronger. Computer managers choose theirs at the draw.</summary>
    [Fact]
    public void All_managers_in_the_Challenger_Cup_have_chosen_a_boost()
    {
        const int Clubs = 128;
        Assert.Equal(Clubs, World.EntriesIn[Cup.Id].Count(entry => entry.Boost > 0));
    }

    /// <summary>
    /// Opponents are only a few places apart in the ranking of all clubs, and the weaker one plays at home.
    /// </summary>
    [Fact]
    public void Challenger_Cup_begins_with_64_matches_between_clubs_of_similar_strength()
    {
        const float MaxRatio = 1.6f; // much less than between the strongest club and the weakest one
        var firstRound = World.TiesIn[(Cup.Id, 0)];

        Assert.Equal(64, firstRound.Count);
        Assert.All(firstRound, tie =>
        {
            float homeStrength = World.CupEntries[tie.HomeId].Strength;
            float awayStrength = World.CupEntries[tie.AwayId].Strength;
            Assert.InRange(awayStrength, homeStrength, MaxRatio * homeStrength);
        });
    }

    [Fact]
    public void Challenger_Cup_pays_for_each_win()
    {
        var payments = World.Bank.PaymentsOf(finishedCup.OwnClub, PaymentCurrency.Money);
        int paidWins = payments.Count(payment => payment.Description.StartsWith("Challenger Cup: beat"));

        Assert.NotEqual(0, paidWins);
        Assert.Equal(CountOwnWins(), paidWins);
        Assert.Equal(CountOwnWins(), Game.Send(ApiHelper.GetChallengerCup()).MatchesWon);
    }

    /// <summary>A club plays on until it loses a match or wins the final.</summary>
    [Fact]
    public void Page_lists_all_matches_of_the_managers_club()
    {
        int matchCount = Math.Min(CountOwnWins() + 1, Cup.Rounds);
        Assert.Equal(matchCount, Game.Send(ApiHelper.GetTournamentMatches(ChallengerCupId)).KnockoutMatches.Count);
    }

    /// <summary>A cup ends with four quarter-finals, two semi-finals and the final.</summary>
    [Fact]
    public void Page_about_the_finals_of_the_Challenger_Cup_shows_its_last_three_rounds()
    {
        var page = Game.Send(ApiHelper.GetTournamentFinals(ChallengerCupId));

        Assert.Equal(4, page.QuarterFinals.Count);
        Assert.Equal(2, page.SemiFinals.Count);
        var final = Assert.Single(page.Finals);
        Assert.Equal(Cup.WinnerId, final.WinnerTeamId);
    }

    [Fact]
    public void Page_of_the_Challenger_Cup_leads_to_its_finals() =>
        Assert.True(Game.Send(ApiHelper.GetTournament(ChallengerCupId)).ShowFinalsTab);

    [Fact]
    public void Both_finalists_get_a_trophy()
    {
        Assert.Contains("challenger_cup", GetTrophies(Cup.WinnerId));
        Assert.Contains("challenger_runnerup", GetTrophies(Cup.RunnerUpId));

        List<string> GetTrophies(int clubId) => World.ClubRecords.GetOrCreateBook(World.Clubs[clubId]).Trophies;
    }

    [Fact]
    public void Winner_leads_the_list_of_winners()
    {
        var winners = Game.Send(ApiHelper.GetTournamentWinners()).Cups;
        Assert.Equal(World.ManagerOf(Cup.WinnerId).Name, winners[0].WinnerUserName);
    }

    [Fact]
    public void Next_Challenger_Cup_is_open_to_entries() =>
        Assert.True(Game.Send(ApiHelper.GetChallengerCup()).NextCup.CanRegister);

    [Fact]
    public void Club_sees_how_far_it_got_as_soon_as_it_has_been_knocked_out() =>
        Assert.NotNull(finishedCup.ResultOnExit);
}

/// <summary>
/// A Challenger Cup that has been played to the end. The manager's club won its first matches, and was then knocked out.
/// </summary>
public sealed class PlayedChallengerCup : SeasonCupManagerTests
{
    internal readonly Cup Cup;
    internal readonly CupEntry OwnEntry;

    /// <summary>The result that the manager could see after the club's last match, perhaps long before the final.</summary>
    internal readonly string? ResultOnExit;

    public PlayedChallengerCup()
    {
        const int Wins = 2;
        (Cup, OwnEntry) = BeginChallengerCup();
        ScaleSkills(10);
        PlayUntil(() => Cup.Round == Wins, maxDays: 20);
        ScaleSkills(.1f);
        PlayUntil(() => !OwnEntry.IsStillIn || Cup.IsOver, maxDays: 20);
        ResultOnExit = World.CupRounds.DescribeLastResult(OwnClub, ChallengerCup.Kind);
        PlayUntil(() => Cup.IsOver, maxDays: 20);
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Club OwnClub => base.OwnClub;
}
