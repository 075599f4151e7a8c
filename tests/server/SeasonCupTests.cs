namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how managers enter the Challenger Cup and the Independence Cup, the boosts for these cups, and their results.
/// </summary>
public sealed class SeasonCupTests : SeasonCupManagerTests
{
    /// <summary>The numbers of the boosts, among which the manager chooses one for each cup.</summary>
    const int Batting = 1;
    const int SeamBowling = 2;
    const int SpinBowling = 3;
    const int Fielding = 4;

    Club Club => OwnClub;

    [Fact]
    public void Challenger_Cup_opens_at_manager_level_6()
    {
        QualifyForCups();

        SetManagerLevel(5);
        var response = Game.Send(ApiHelper.EnterChallengerCup());
        Assert.StartsWith("The Challenger Cup opens at manager level 6", response.Message);

        SetManagerLevel(6);
        Assert.True(GetChallengerCup().CanRegister);
    }

    [Fact]
    public void Entry_to_the_Challenger_Cup_costs_three_Glintcoins()
    {
        QualifyForCups();
        int glintcoinsBefore = Manager.Glintcoins;

        var response = Game.ExpectSuccess(ApiHelper.EnterChallengerCup());

        Assert.False(response.NextCup.CanRegister);
        Assert.Equal(glintcoinsBefore - 3, Manager.Glintcoins);
    }

    /// <summary>A boost, such as better batting, applies to all matches of the cup.</summary>
    [Fact]
    public void Boost_for_the_Challenger_Cup_is_chosen_once()
    {
        QualifyForCups();
        Game.ExpectSuccess(ApiHelper.EnterChallengerCup());
        Assert.False(GetChallengerCup().IsBoostSettled);

        Game.ExpectSuccess(ApiHelper.SetChallengerCupBoost(Batting));

        Game.ExpectRefusal(ApiHelper.SetChallengerCupBoost(SeamBowling), "We've already chosen a boost.");
    }

    const int NoBoost = 0;

    void SetBoost(CupEntry entry, int boost) => ChangeWorld(() => World.CupEntries.Edit(entry).Boost = boost);

    /// <summary>For each cup, managers choose a boost, such as better batting.</summary>
    [Fact]
    public void Cup_boost_raises_the_chance_of_winning()
    {
        var (_, entry) = BeginChallengerCup();
        var match = World.Matches[GetChallengerCup().NextMatch.Id];

        SetBoost(entry, NoBoost);
        double usualChance = World.Preparations.WinChanceOf(Club, match);
        SetBoost(entry, Batting);
        double chanceWithBoost = World.Preparations.WinChanceOf(Club, match);

        Assert.InRange(chanceWithBoost - usualChance, .01, .1);
    }

    /// <summary>For each cup, managers choose a boost, such as better batting.</summary>
    [Fact]
    public void Home_page_asks_for_a_boost_until_the_manager_has_chosen_one()
    {
        var (_, entry) = BeginChallengerCup();

        SetBoost(entry, NoBoost);
        Assert.Contains(Game.GetDashboard().Tasks, AsksForBoost);

        SetBoost(entry, Batting);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, AsksForBoost);

        static bool AsksForBoost(DashboardTask task) =>
            task.PageName == PageNames.ChallengerCup && task.Title.Contains("choose our boost");
    }

    /// <summary>Two teams of the same club never meet, because each plays in an edition of its own.</summary>
    [Fact]
    public void Each_of_up_to_five_Independence_Cup_tickets_enters_a_team_in_a_separate_edition()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        Assert.Equal(5, entries.Select(entry => entry.CupId).Distinct().Count());

        var response = Game.Send(ApiHelper.EnterIndependenceCup());
        Assert.Contains("A club can only have 5 tickets", response.Message);
    }

    /// <summary>A club can play in this cup with up to five teams, and choose a boost for each, such as better batting.</summary>
    [Fact]
    public void First_boost_for_the_Independence_Cup_applies_to_all_teams_without_one()
    {
        var entries = EnterIndependenceCupWithFiveTeams();

        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(SpinBowling, entries[1].Id));
        Assert.All(entries, entry => Assert.Equal(SpinBowling, entry.Boost));

        // the manager can still change it for a single team
        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(Batting, entries[2].Id));
        Assert.Equal(
            [SpinBowling, SpinBowling, Batting, SpinBowling, SpinBowling],
            entries.Select(entry => entry.Boost)
        );
    }

    const int LostQuarterFinal = 3;
    const int Won = CupEntry.StillIn;

    /// <summary>
    /// Enters one team of the club for each of the given results, and ends the cup for one after the other.
    /// </summary>
    /// <param name="results">The round in which each team has lost, or <see cref="Won"/>.</param>
    void PlayIndependenceCup(params int[] results)
    {
        QualifyForCups();
        foreach (int _ in results)
            Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());

        ChangeWorld(() =>
        {
            foreach (var (team, result) in World.EntriesOf[Club.Id].Zip(results).ToList())
                EndCup(team, lostIn: result);
        });

        void EndCup(CupEntry team, int lostIn)
        {
            var cup = World.Cups.Edit(World.Cups[team.CupId]);
            cup.Rounds = 6;
            cup.Round = cup.Rounds;
            World.CupEntries.Edit(team).LostIn = lostIn;
            World.MatchKinds.Find<IndependenceCup>().Reward(cup, team, CupRounds.FinalRankOf(cup, team));
        }
    }

    /// <summary>The club's prizes in the Independence Cup, in the order in which they were paid.</summary>
    List<long> GetPrizes() =>
        [
            .. World
                .Bank.PaymentsOf(Club, PaymentCurrency.Money)
                .Where(payment => payment.Description.Contains("Independence Cup"))
                .Select(payment => payment.Amount),
        ];

    /// <summary>
    /// The winner gets 150K, and a club that reaches the quarter-final 30K. A club with several teams gets one prize.
    /// </summary>
    [Fact]
    public void Independence_Cup_pays_only_for_the_best_result_of_a_clubs_teams()
    {
        PlayIndependenceCup(LostQuarterFinal, Won, Won);

        Assert.Equal([30_000, 150_000 - 30_000], GetPrizes());
    }

    /// <summary>A club can enter several teams, but gets only one prize of 150K.</summary>
    [Fact]
    public void One_popup_celebrates_all_teams_that_have_won_the_Independence_Cup()
    {
        PlayIndependenceCup(Won, Won);

        var popup = Assert.Single(World.Popups.DuePopupsOf(Manager), popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal("2 of our teams have won the Independence Cup!", popup.Title);
        Assert.Equal(150_000, popup.Money);
    }

    /// <summary>A club can enter several teams, but gets only one prize. What it has already received is deducted.</summary>
    [Fact]
    public void Popup_about_a_won_cup_shows_the_prize_without_what_another_team_has_earned()
    {
        const int PrizeForQuarterFinal = 30_000;
        const int PrizeForVictory = 150_000;

        PlayIndependenceCup(LostQuarterFinal, Won);

        var popup = Assert.Single(World.Popups.DuePopupsOf(Manager), popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal(PrizeForVictory - PrizeForQuarterFinal, popup.Money);
    }

    /// <summary>
    /// A club can play with several teams. The manager enters the second one after choosing a boost for the first.
    /// </summary>
    [Fact]
    public void Independence_Cup_teams_entered_later_get_the_same_boost()
    {
        QualifyForCups();
        Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());
        var firstTeam = World.EntriesOf[Club.Id][0];
        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(SeamBowling, firstTeam.Id));

        Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());

        Assert.Equal([SeamBowling, SeamBowling], World.EntriesOf[Club.Id].Select(entry => entry.Boost));
    }

    /// <summary>The winner has beaten eight clubs, but eight messages would be a nuisance.</summary>
    [Fact]
    public void Only_three_knocked_out_managers_write_to_the_winner()
    {
        KnockOutInChallengerCup(clubs: 8);

        Assert.Equal(3, World.PlannedMessages.Count(message => message.Topic == nameof(Topic.KnockedOutByYou)));
    }

    /// <summary>Lets the managers of other clubs comment on their defeats by the manager's club.</summary>
    void KnockOutInChallengerCup(int clubs) =>
        ChangeWorld(() =>
        {
            var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
            var winner = World.CupRounds.Enter(cup, Club);
            foreach (var club in World.Clubs.Where(club => club.LeagueId != 0 && club != Club).Take(clubs).ToList())
                World.CupNews.SendRemarks(winner, World.CupRounds.Enter(cup, club));
        });

    /// <summary>Seam and spin are the two kinds of bowling: fast balls, and slow ones that turn.</summary>
    [Theory]
    [InlineData(Batting, "batting")]
    [InlineData(SeamBowling, "seam bowling")]
    [InlineData(SpinBowling, "spin bowling")]
    [InlineData(Fielding, "fielding")]
    public void Cup_boost_raises_only_the_skill_that_it_names(int boost, string skill)
    {
        var usualPlayers = CopyPlayers();
        var boostedPlayers = CopyPlayers();

        Boosts.Apply(boostedPlayers, boost);

        var improvedSkills = usualPlayers
            .Zip(boostedPlayers)
            .SelectMany(pair => FindImprovedSkills(pair.First, pair.Second));
        Assert.Equal([skill], improvedSkills.Distinct());
    }

    /// <summary>Returns new copies of the club's players, as a match uses them.</summary>
    List<Player> CopyPlayers() => World.AvailableOf(Club);

    /// <summary>Names the skills in which a player has improved.</summary>
    static IEnumerable<string> FindImprovedSkills(Player before, Player after)
    {
        if (after.BattingVsSeamStars > before.BattingVsSeamStars)
            yield return "batting";
        if (after.BowlingStars > before.BowlingStars)
            yield return $"{BowlingStyles.KindOf(before.BowlingStyle).ToLowerInvariant()} bowling";
        if (after.PlayerSkills.GetFieldingValue() > before.PlayerSkills.GetFieldingValue())
            yield return "fielding";
    }

    /// <summary>Better fielding isn't marked, because it doesn't change any stars.</summary>
    [Fact]
    public void Match_marks_players_whose_batting_or_bowling_has_been_boosted()
    {
        int[] boosts = [Batting, SeamBowling, SpinBowling, Fielding];
        Assert.Equal([true, true, true, false], boosts.Select(MarksPlayers));

        bool MarksPlayers(int boost)
        {
            var players = CopyPlayers();
            Boosts.Apply(players, boost);
            return players.Exists(player => player.CopyForMatch().TeamBoost != null);
        }
    }

    /// <summary>Some bowlers bowl seam, which is fast, and the others spin, which is slow.</summary>
    [Fact]
    public void Page_says_how_many_of_our_bowlers_each_boost_helps()
    {
        var bowlers = ChooseBowlers();
        int spinBowlers = bowlers.Count(bowler => BowlingStyles.KindOf(bowler.BowlingStyle) == "Spin");
        int seamBowlers = bowlers.Count - spinBowlers;

        var effects = Boosts.DescribeEffects(Club, World);

        string effectOnSeam = $"{seamBowlers} of our {bowlers.Count} bowlers";
        string effectOnSpin = $"{spinBowlers} of our {bowlers.Count} bowlers";
        // the boosts help batting, seam bowling, spin bowling and fielding
        Assert.Equal(["All eleven", effectOnSeam, effectOnSpin, "All eleven"], effects);
    }

    /// <summary>Returns the players who bowl for the club unless the manager decides otherwise for a match.</summary>
    List<Player> ChooseBowlers()
    {
        var squad = World.AvailableOf(Club);
        var orders = World.Lineups.OrdersFor(Club, match: null, squad, pitch: new());
        return [.. AutoLineup.ChooseBowlers(orders.BatFirst, squad)];
    }
}
