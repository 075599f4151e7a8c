namespace Vantrel.Server.Tests;

public sealed class AcademyTests : ManagerTests
{
    // the IDs of three batting traits: a player learns either of the first two, and later the third
    const int OpenerTrait = 1;
    const int BuilderTrait = 2;
    const int DasherTrait = 4;

    // the names under which a player's data contain two of these traits
    const string OpenerType = "top_order";
    const string DasherType = "dasher";

    /// <summary>Stands for the next level of a trait in requests, whichever that is.</summary>
    const int NextLevel = 0;

    const int Glintcoins = 500;

    /// <summary>The real time in which a week passes in the game's world.</summary>
    static readonly TimeSpan week = 7 * TimeSpan.FromMinutes(15);

    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Returns a batsman with enough experience for four trait levels, and gives the club the money for them.
    /// </summary>
    Cricketer FindExperiencedPlayer()
    {
        var player = World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]);
        player.BattingSeam = 9000;
        player.Experience = 11_500;
        World.Managers.Edit(Manager).Glintcoins = Glintcoins;
        SetFreeWeeks(0);
        World.Clubs.Edit(OwnClub).Money = 10_000_000;
        return player;
    }

    static LearntTrait CreateTrait(string type, int level) => new() { Type = type, Level = level };

    void SetFreeWeeks(int weeks) => World.Managers.Edit(Manager).Academy.FreeWeeks = weeks;

    void SendToAcademy(int trait, Cricketer player) => Game.ExpectSuccess(ApiHelper.SendToAcademy(trait, player.Id));

    /// <summary>Pays for the next level of a trait, so that the player learns it at once.</summary>
    void LearnNow(int trait, Cricketer player) =>
        Game.ExpectSuccess(ApiHelper.LearnTraitNow(trait, player.Id, NextLevel));

    PlayerTrait GetTraitCard(Cricketer player, int trait)
    {
        var tree = Game.Send(ApiHelper.GetTraitTrees(player.Id)).Batting;
        return tree.Tier1.Concat(tree.Tier2).Single(card => card.Id == trait);
    }

    [Fact]
    public void Player_misses_a_week_of_matches_and_returns_with_a_trait()
    {
        var player = FindExperiencedPlayer();

        SendToAcademy(OpenerTrait, player);
        Assert.DoesNotContain(World.AvailableOf(OwnClub), other => other.Id == player.Id);

        TestServer.Advance(week + minute);
        Assert.Contains(World.AvailableOf(OwnClub), other => other.Id == player.Id);
        var trait = Assert.Single(player.Traits);
        Assert.Equal((OpenerType, 1), (trait.Type, trait.Level));
    }

    [Fact]
    public void First_level_of_the_opener_trait_makes_a_player_4_percent_better()
    {
        var player = FindExperiencedPlayer();

        LearnNow(OpenerTrait, player);

        var trait = Assert.Single(World.CardOf(player).Traits);
        Assert.Equal(4, trait.Effects[0].Value);
    }

    /// <summary>
    /// A line-up that was set while a player was away can't include him. A manager who pays for his return wants to be
    /// asked whether he should play.
    /// </summary>
    [Fact]
    public void Student_who_is_brought_back_is_offered_for_the_lineup()
    {
        var student = FindExperiencedPlayer();
        SendToAcademy(OpenerTrait, student);
        SaveLineupForAllMatches();

        var response = Game.Send(ApiHelper.LearnTraitNow(OpenerTrait, student.Id, NextLevel));

        Assert.StartsWith("He would bat at ", response.Role);
    }

    [Fact]
    public void Player_who_learns_at_once_without_going_away_is_not_offered_for_the_lineup()
    {
        SaveLineupForAllMatches();
        var player = FindExperiencedPlayer();

        var response = Game.Send(ApiHelper.LearnTraitNow(OpenerTrait, player.Id, NextLevel));

        Assert.Equal("", response.Role);
    }

    void SaveLineupForAllMatches()
    {
        const int AllMatches = -1;
        var proposal = Game.Send(ApiHelper.GetLineup(AllMatches));
        Game.ExpectSuccess(ApiHelper.SaveDefaultLineup(LineupForm.Of(proposal.BatFirstOrder, proposal.BowlFirstOrder)));
    }

    /// <summary>A player can't play for his club while he learns a trait at the academy.</summary>
    [Fact]
    public void Student_is_replaced_in_the_five_over_side()
    {
        var player = FindExperiencedPlayer();
        World.Managers.Edit(Manager).FiveOvers.PlayerIds = [player.Id];
        Assert.Contains(player, World.FiveOverSides.SideOf(OwnClub));

        SendToAcademy(OpenerTrait, player);

        Assert.DoesNotContain(player, World.FiveOverSides.SideOf(OwnClub));
    }

    /// <summary>The first level of a trait takes a week.</summary>
    [Fact]
    public void Academy_page_shows_how_many_weeks_a_player_needs_for_his_next_trait()
    {
        var player = FindExperiencedPlayer();

        var candidates = Game.Send(ApiHelper.GetEliteAcademyPage()).QualifiedSquad.Players;

        Assert.Equal(1, candidates.Single(candidate => candidate.Id == player.Id).MinWeeksToLearnTrait);
    }

    [Fact]
    public void Player_learns_only_one_trait_at_a_time()
    {
        var student = FindExperiencedPlayer();

        SendToAcademy(OpenerTrait, student);

        var otherTrait = GetTraitCard(student, BuilderTrait);
        Assert.False(otherTrait.CanBeLearnt);
        Assert.Equal("He is learning something else", otherTrait.WhyNotLearn);
    }

    [Fact]
    public void Academy_teaches_only_one_player_of_a_club_at_a_time()
    {
        var student = FindExperiencedPlayer();
        var teammate = World.Cricketers[OwnClub.PlayerIds[1]];

        SendToAcademy(OpenerTrait, student);

        Game.ExpectRefusal(ApiHelper.SendToAcademy(OpenerTrait, teammate.Id));
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_to_send_a_player_to_the_academy_succeeds()
    {
        var student = FindExperiencedPlayer();
        var request = ApiHelper.SendToAcademy(OpenerTrait, student.Id);
        Game.ExpectSuccess(request);

        Game.ExpectSuccess(request);
    }

    [Fact]
    public void Trait_that_a_player_is_learning_is_shown_with_the_time_left()
    {
        var student = FindExperiencedPlayer();

        SendToAcademy(OpenerTrait, student);

        var trait = GetTraitCard(student, OpenerTrait);
        Assert.True(trait.IsBeingLearnt);
        Assert.Equal(1, trait.WeeksToLearn);
        Assert.InRange(TimeSpan.FromSeconds(trait.TimeLeft), week - 5 * minute, week);
    }

    [Fact]
    public void Player_card_includes_the_trait_that_he_is_learning()
    {
        const int NotLearntYet = 0;
        var student = FindExperiencedPlayer();

        SendToAcademy(OpenerTrait, student);

        var trait = Assert.Single(World.CardOf(student).Traits);
        Assert.True(trait.IsBeingLearnt);
        Assert.Equal(NotLearntYet, trait.Level);
    }

    [Fact]
    public void Academy_lists_the_best_players_first()
    {
        // the players of a new club aren't good enough for the academy yet, but the page lists them too
        var newSquad = Game.Send(ApiHelper.GetEliteAcademyPage()).UnskilledPlayers;

        float[] stars = [.. newSquad.Select(player => Math.Max(player.BattingStars, player.BowlingStars))];
        Assert.True(stars.Length > 5);
        Assert.Equal(stars.OrderDescending(), stars);
    }

    /// <summary>Only a player's own club can send him to the academy.</summary>
    [Fact]
    public void Academy_excludes_a_player_who_is_on_loan()
    {
        var player = FindExperiencedPlayer();
        Assert.Equal(player, World.Academy.NextStudentFor(Manager));
        Assert.True(Academy.CanAttend(player));

        var lender = World.Clubs.First(club => club != OwnClub);
        player.Loan = new() { ClubId = lender.Id, Until = long.MaxValue };
        World.Commit();

        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        Assert.False(Academy.CanAttend(player));
    }

    [Fact]
    public void Academy_does_not_suggest_a_player_who_is_for_sale()
    {
        var player = FindExperiencedPlayer();
        Assert.Equal(player, World.Academy.NextStudentFor(Manager));

        World.Market.Sell(OwnClub, player, price: 100_000, hours: 24);

        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        var suggested = Game.Send(ApiHelper.GetEliteAcademyPage()).QualifiedSquad.Players;
        Assert.DoesNotContain(suggested, other => other.Id == player.Id);
    }

    /// <summary>The academy doesn't suggest players who are for sale, but leaves the choice to the manager.</summary>
    [Fact]
    public void Manager_can_send_a_player_who_is_for_sale_to_the_academy()
    {
        var player = FindExperiencedPlayer();
        World.Market.Sell(OwnClub, player, price: 100_000, hours: 24);

        SendToAcademy(OpenerTrait, player);

        Assert.Equal(OpenerType, player.StudiedTrait);
    }

    /// <summary>Neither players who are for sale nor those at the academy count, but nobody is missing twice.</summary>
    [Fact]
    public void Club_can_spare_as_many_players_after_one_who_is_for_sale_has_left_for_the_academy()
    {
        var player = FindExperiencedPlayer();
        World.Market.Sell(OwnClub, player, price: 100_000, hours: 24);
        ChangeWorld(() =>
        {
            while (OwnClub.PlayerIds.Count < SquadSizes.MinPlayers + 2)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 18 * Player.DaysAYear);
        });
        Assert.True(World.SquadSizes.CanSparePlayer(OwnClub));

        SendToAcademy(OpenerTrait, player);

        Assert.True(World.SquadSizes.CanSparePlayer(OwnClub));
    }

    /// <summary>A player can learn no more than six levels of traits, however experienced he is.</summary>
    [Fact]
    public void Player_with_six_trait_levels_cannot_learn_any_more()
    {
        var player = CreatePlayerWhoHasLearntEverything();

        var traits = Game.Send(ApiHelper.GetTraitTrees(player.Id));

        var anyBowlingTrait = traits.Bowling.Tier1[0];
        Assert.Equal("He has learnt all he can", anyBowlingTrait.WhyNotLearn);
    }

    [Fact]
    public void Player_who_has_learnt_everything_is_not_listed_as_inexperienced()
    {
        var player = CreatePlayerWhoHasLearntEverything();

        var academyPage = Game.Send(ApiHelper.GetEliteAcademyPage());

        Assert.NotEmpty(academyPage.UnskilledPlayers);
        Assert.DoesNotContain(academyPage.InexperiencedPlayers, other => other.Id == player.Id);
    }

    /// <summary>Returns a player with two traits of three levels each.</summary>
    Cricketer CreatePlayerWhoHasLearntEverything()
    {
        var player = FindExperiencedPlayer();
        player.Experience = SkillPoints.Max;
        player.Traits = [CreateTrait(OpenerType, level: 3), CreateTrait(DasherType, level: 3)];
        return player;
    }

    [Fact]
    public void Learning_a_trait_at_once_costs_the_price_that_is_shown()
    {
        var player = FindExperiencedPlayer();
        long moneyBefore = OwnClub.Money;
        var card = GetTraitCard(player, OpenerTrait);

        LearnNow(OpenerTrait, player);

        Assert.Equal(Glintcoins - card.GlintcoinsForInstantTrait, Manager.Glintcoins);
        Assert.Equal(moneyBefore - card.MoneyForInstantTrait, OwnClub.Money);
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_to_learn_a_trait_at_once_is_paid_for_only_once()
    {
        var player = FindExperiencedPlayer();
        var request = ApiHelper.LearnTraitNow(OpenerTrait, player.Id, level: 1);
        Game.ExpectSuccess(request);
        var (glintcoins, money) = (Manager.Glintcoins, OwnClub.Money);

        Game.ExpectSuccess(request);

        Assert.Equal(1, Assert.Single(player.Traits).Level);
        Assert.Equal((glintcoins, money), (Manager.Glintcoins, OwnClub.Money));
    }

    /// <summary>Two levels of a trait open the next one on its path.</summary>
    [Fact]
    public void Second_trait_requires_two_levels_of_the_first()
    {
        var player = FindExperiencedPlayer();
        LearnNow(OpenerTrait, player);
        Assert.False(GetTraitCard(player, DasherTrait).CanBeLearnt);
        Game.ExpectRefusal(ApiHelper.LearnTraitNow(DasherTrait, player.Id, NextLevel));

        LearnNow(OpenerTrait, player);
        LearnNow(DasherTrait, player);

        Assert.Equal([OpenerType, DasherType], player.Traits.Select(trait => trait.Type));
    }

    [Fact]
    public void Player_can_follow_only_one_path_of_traits()
    {
        var player = FindExperiencedPlayer();
        LearnNow(OpenerTrait, player);
        Assert.Equal("He chose another path", GetTraitCard(player, BuilderTrait).WhyNotLearn);
    }

    [Fact]
    public void Experience_limits_the_number_of_trait_levels()
    {
        var player = FindExperiencedPlayer();

        // his experience is enough for four levels
        foreach (int trait in new[] { OpenerTrait, OpenerTrait, DasherTrait, DasherTrait })
            LearnNow(trait, player);

        Assert.Equal("He needs more experience", GetTraitCard(player, OpenerTrait).WhyNotLearn);
    }

    [Fact]
    public void Removing_a_trait_also_removes_the_one_that_depends_on_it()
    {
        var player = FindExperiencedPlayer();
        // a player can't learn this trait until he has reached level 2 of the first one
        foreach (int trait in new[] { OpenerTrait, OpenerTrait, DasherTrait })
            LearnNow(trait, player);
        Assert.Equal(2, player.Traits.Count);

        Game.ExpectSuccess(ApiHelper.RemoveTrait(OpenerTrait, player.Id));

        Assert.Empty(player.Traits);
    }

    /// <summary>Managers pay Glintcoins to learn a trait at once, or use free weeks if they have any.</summary>
    [Fact]
    public void Free_weeks_are_spent_before_Glintcoins()
    {
        var player = FindExperiencedPlayer();
        SetFreeWeeks(2);
        Assert.True(GetTraitCard(player, OpenerTrait).CanUseFreeWeeksForInstantTrait);

        LearnNow(OpenerTrait, player);

        Assert.Equal(1, Manager.Academy.FreeWeeks);
        Assert.Equal(Glintcoins, Manager.Glintcoins);
    }

    Cricketer FindPlayerWithTrait(int level)
    {
        var player = FindExperiencedPlayer();
        player.Traits = [CreateTrait(OpenerType, level)];
        return player;
    }

    /// <summary>The third level of a trait takes two weeks. With free weeks, a player learns it at once.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Course_of_two_weeks_can_only_be_replaced_by_two_free_weeks(int freeWeeks, bool areEnough)
    {
        var player = FindPlayerWithTrait(level: 2);

        SetFreeWeeks(freeWeeks);

        Assert.Equal(areEnough, GetTraitCard(player, OpenerTrait).CanUseFreeWeeksForInstantTrait);
    }

    /// <summary>The third level of a trait takes two weeks.</summary>
    [Fact]
    public void Course_cannot_be_ended_two_weeks_early_with_one_free_week()
    {
        var player = FindPlayerWithTrait(level: 2);
        SetFreeWeeks(1);

        SendToAcademy(OpenerTrait, player);

        Assert.False(GetTraitCard(player, OpenerTrait).CanUseFreeWeeksToFinish);
    }

    /// <summary>The third level of a trait takes two weeks, but a free week can take the place of the second one.</summary>
    [Fact]
    public void Course_can_be_ended_a_week_early_with_one_free_week()
    {
        var player = FindPlayerWithTrait(level: 2);
        SetFreeWeeks(1);
        SendToAcademy(OpenerTrait, player);
        TestServer.Advance(week + minute);
        Assert.True(GetTraitCard(player, OpenerTrait).CanUseFreeWeeksToFinish);

        LearnNow(OpenerTrait, player);

        Assert.Equal(3, player.Traits.Single().Level);
        Assert.Equal(0, Manager.Academy.FreeWeeks);
        Assert.Equal(Glintcoins, Manager.Glintcoins); // no Glintcoins were needed
    }
}
