namespace Vantrel.Server.Tests;

public sealed class AcademyTests : ManagerTests
{
    const int Opener = 1, Builder = 2, Dasher = 4;

    /// <summary>Returns a batsman with enough experience for four levels, which the club can also afford.</summary>
    Cricketer Experienced()
    {
        var player = World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]);
        (player.BattingSeam, player.Experience) = (9000, 11_500);
        (World.Managers.Change(Manager).Glintcoins, Manager.Academy.FreeWeeks) = (500, 0);
        World.Clubs.Change(Own).Money = 10_000_000;
        return player;
    }

    string? Send(int trait, Cricketer player) => Game.Ask(ApiHelper.CheckAndEnterEliteAcademy(trait, player.Id)).Status;

    string? LearnNow(int trait, Cricketer player, int level = 0) => Game.Ask(ApiHelper.FinishEliteAcademyTraining(trait, player.Id, level)).Status;

    SkillCharacteristics Card(Cricketer player, int trait)
    {
        var tree = Game.Ask(ApiHelper.GetPlayerSkillTree(player.Id)).Batting;
        return tree.Tier1.Concat(tree.Tier2).Single(card => card.Id == trait);
    }

    [Fact]
    public void Player_at_the_academy_misses_matches_and_returns_with_a_trait()
    {
        var player = Experienced();
        World.Managers.Change(Manager).FiveOvers.PlayerIds = [player.Id];
        Assert.Contains(player, World.Sixes.Of(Own));
        var ready = Game.Ask(ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy()).PlayersListPageData.Players;
        Assert.Equal(1, ready.Single(one => one.Id == player.Id).NoOfWeeksToTrain);
        Assert.Equal("SUCCESS", Send(Opener, player));
        Assert.True(Card(player, Opener) is { IsCurrentlyInEliteAcademy: true, NoOfWeeksToTrain: 1, TimeLeft: > 6000 });
        Assert.Equal("SUCCESS", Send(Opener, player));
        Assert.Equal("ERROR", Send(Opener, World.Cricketers[Own.PlayerIds[1]]));
        Assert.True(Card(player, Builder) is { CanJoinEliteAcademy: false, Reason: "He is learning something else" });
        Assert.True(World.CardOf(player).PlayerCharacteristics.Single() is { IsCurrentlyInEliteAcademy: true, Level: 0 });
        Assert.DoesNotContain(World.AvailableOf(Own), other => other.Id == player.Id);
        Assert.DoesNotContain(player, World.Sixes.Of(Own));
        Ground.Play(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.Contains(World.AvailableOf(Own), other => other.Id == player.Id);
        Assert.Equal(("top_order", 1), (player.Traits.Single().Type, player.Traits.Single().Level));
        Assert.Equal(4, Assert.Single(World.CardOf(player).PlayerCharacteristics).SubDescription[0].Value);
    }

    [Fact]
    public void Academy_lists_the_best_players_first()
    {
        var squad = Game.Ask(ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy()).NotEnoughSkillsPlayers;
        float[] stars = [.. squad.Select(player => Math.Max(player.BattingStars, player.BowlingStars))];
        Assert.True(stars.Length > 5);
        Assert.Equal(stars.OrderDescending(), stars);
    }

    [Fact]
    public void Academy_excludes_players_who_are_studying_borrowed_or_for_sale()
    {
        var player = Experienced();
        Assert.Equal((player, true), (World.Academy.NextOf(Manager), Academy.CanGo(player)));
        player.Loan = new() { ClubId = World.Clubs.First(club => club != Own).Id, Until = long.MaxValue };
        Assert.NotEqual(player, World.Academy.NextOf(Manager));
        Assert.False(Academy.CanGo(player));
        player.Loan = null;
        World.Market.Sell(Own, player, 100_000, 24);
        Assert.NotEqual(player, World.Academy.NextOf(Manager));
        Assert.DoesNotContain(
            Game.Ask(ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy()).PlayersListPageData.Players, one => one.Id == player.Id);
        Send(Opener, player);
        Assert.False(Academy.CanGo(player));
    }

    [Fact]
    public void Player_who_has_learnt_everything_is_not_listed_as_inexperienced()
    {
        var player = Experienced();
        player.Experience = SkillPoints.Most;
        player.Traits = [new() { Type = "top_order", Level = 3 }, new() { Type = "dasher", Level = 3 }];
        Assert.Equal("He has learnt all that he can", Game.Ask(ApiHelper.GetPlayerSkillTree(player.Id)).Bowling.Tier1[0].Reason);
        Assert.DoesNotContain(
            Game.Ask(ApiHelper.GetPlayersEligibleForEliteAcademyAndCurrentlyInAcademy()).NotEnoughExpPlayers, other => other.Id == player.Id);
    }

    [Fact]
    public void Traits_follow_one_path_and_cost_the_price_that_is_shown()
    {
        var player = Experienced();
        var card = Card(player, Opener);
        long money = Own.Money;
        Assert.Equal("ERROR", LearnNow(Dasher, player));
        Assert.Equal("SUCCESS", LearnNow(Opener, player, level: 1));
        // a request that is repeated because the response was lost has no further effect and costs nothing
        Assert.Equal("SUCCESS", LearnNow(Opener, player, level: 1));
        Assert.Equal((500 - card.CreditsForInstantCompletion, money - card.FinanceForInstantCompletion), (Manager.Glintcoins, Own.Money));
        Assert.Equal("He has chosen another way", Card(player, Builder).Reason);
        Assert.Equal("SUCCESS", LearnNow(Opener, player));
        Assert.Equal("SUCCESS", LearnNow(Dasher, player));
        Assert.Equal("SUCCESS", LearnNow(Dasher, player));
        Assert.Equal("He needs more experience", Card(player, Opener).Reason);
        // traits that depend on the removed one are removed too
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.RemoveTraitData(Opener, player.Id)).Status);
        Assert.Empty(player.Traits);
    }

    [Fact]
    public void Free_weeks_are_spent_before_Glintcoins()
    {
        var player = Experienced();
        World.Managers.Change(Manager).Academy.FreeWeeks = 2;
        Assert.True(Card(player, Opener).CanUseFreeWeeksAvailableForInstantCompletion);
        Assert.Equal("SUCCESS", LearnNow(Opener, player));
        Assert.Equal((1, 500), (Manager.Academy.FreeWeeks, Manager.Glintcoins));
        Assert.Equal("SUCCESS", LearnNow(Opener, player));
        World.Managers.Change(Manager).Academy.FreeWeeks = 1;
        // the third level takes two weeks: the one free week only suffices after the first has passed
        Assert.False(Card(player, Opener).CanUseFreeWeeksAvailableForInstantCompletion);
        Assert.Equal("SUCCESS", Send(Opener, player));
        Assert.False(Card(player, Opener).HasCoolOffWeeksOfferLeft);
        Ground.Play(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.True(Card(player, Opener).HasCoolOffWeeksOfferLeft);
        Assert.Equal("SUCCESS", LearnNow(Opener, player));
        Assert.Equal((0, 500, 3), (Manager.Academy.FreeWeeks, Manager.Glintcoins, player.Traits.Single().Level));
    }
}
