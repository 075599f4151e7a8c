namespace Vantrel.Server.Tests;

public sealed class AcademyTests : ManagerTests
{
    const int Opener = 1;
    const int Builder = 2;
    const int Dasher = 4;

    /// <summary>
    /// Returns a batsman with enough experience for four trait levels, and gives the club the money for them.
    /// </summary>
    Cricketer FindExperiencedPlayer()
    {
        var player = World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]);
        player.BattingSeam = 9000;
        player.Experience = 11_500;
        World.Managers.Edit(Manager).Glintcoins = 500;
        Manager.Academy.FreeWeeks = 0;
        World.Clubs.Edit(OwnClub).Money = 10_000_000;
        return player;
    }

    string? SendToAcademy(int trait, Cricketer player) => Game.Send(ApiHelper.SendToAcademy(trait, player.Id)).Status;

    string? FinishTraining(int trait, Cricketer player, int level = 0) =>
        Game.Send(ApiHelper.LearnTraitNow(trait, player.Id, level)).Status;

    PlayerTrait GetTraitCard(Cricketer player, int trait)
    {
        var tree = Game.Send(ApiHelper.GetTraitTrees(player.Id)).Batting;
        return tree.Tier1.Concat(tree.Tier2).Single(card => card.Id == trait);
    }

    [Fact]
    public void Player_at_the_academy_misses_matches_and_returns_with_a_trait()
    {
        var player = FindExperiencedPlayer();
        World.Managers.Edit(Manager).FiveOvers.PlayerIds = [player.Id];
        Assert.Contains(player, World.FiveOverSides.Of(OwnClub));
        var ready = Game.Send(ApiHelper.GetEliteAcademyPage()).QualifiedSquad.Players;
        Assert.Equal(1, ready.Single(one => one.Id == player.Id).MinWeeksToLearnTrait);
        Assert.Equal("SUCCESS", SendToAcademy(Opener, player));
        Assert.True(GetTraitCard(player, Opener) is { IsBeingLearnt: true, WeeksToLearn: 1, TimeLeft: > 6000 });
        Assert.Equal("SUCCESS", SendToAcademy(Opener, player));
        Assert.Equal("ERROR", SendToAcademy(Opener, World.Cricketers[OwnClub.PlayerIds[1]]));
        Assert.True(
            GetTraitCard(player, Builder) is { CanBeLearnt: false, WhyNotLearn: "He is learning something else" }
        );
        Assert.True(World.CardOf(player).Traits.Single() is { IsBeingLearnt: true, Level: 0 });
        Assert.DoesNotContain(World.AvailableOf(OwnClub), other => other.Id == player.Id);
        Assert.DoesNotContain(player, World.FiveOverSides.Of(OwnClub));
        TestServer.Advance(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.Contains(World.AvailableOf(OwnClub), other => other.Id == player.Id);
        Assert.Equal(("top_order", 1), (player.Traits.Single().Type, player.Traits.Single().Level));
        Assert.Equal(4, Assert.Single(World.CardOf(player).Traits).Effects[0].Value);
    }

    [Fact]
    public void Academy_lists_the_best_players_first()
    {
        var squad = Game.Send(ApiHelper.GetEliteAcademyPage()).UnskilledPlayers;
        float[] stars = [.. squad.Select(player => Math.Max(player.BattingStars, player.BowlingStars))];
        Assert.True(stars.Length > 5);
        Assert.Equal(stars.OrderDescending(), stars);
    }

    [Fact]
    public void Academy_excludes_players_who_are_studying_borrowed_or_for_sale()
    {
        var player = FindExperiencedPlayer();
        Assert.Equal((player, true), (World.Academy.NextStudentFor(Manager), Academy.CanAttend(player)));
        player.Loan = new() { ClubId = World.Clubs.First(club => club != OwnClub).Id, Until = long.MaxValue };
        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        Assert.False(Academy.CanAttend(player));
        player.Loan = null;
        World.Market.Sell(OwnClub, player, 100_000, 24);
        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        Assert.DoesNotContain(Game.Send(ApiHelper.GetEliteAcademyPage()).QualifiedSquad.Players, one =>
            one.Id == player.Id
        );
        SendToAcademy(Opener, player);
        Assert.False(Academy.CanAttend(player));
    }

    [Fact]
    public void Player_who_has_learnt_everything_is_not_listed_as_inexperienced()
    {
        var player = FindExperiencedPlayer();
        player.Experience = SkillPoints.Max;
        player.Traits = [new() { Type = "top_order", Level = 3 }, new() { Type = "dasher", Level = 3 }];
        Assert.Equal(
            "He has learnt all he can",
            Game.Send(ApiHelper.GetTraitTrees(player.Id)).Bowling.Tier1[0].WhyNotLearn
        );
        Assert.DoesNotContain(Game.Send(ApiHelper.GetEliteAcademyPage()).InexperiencedPlayers, other =>
            other.Id == player.Id
        );
    }

    [Fact]
    public void Traits_follow_one_path_and_cost_the_price_that_is_shown()
    {
        var player = FindExperiencedPlayer();
        var card = GetTraitCard(player, Opener);
        long money = OwnClub.Money;
        Assert.Equal("ERROR", FinishTraining(Dasher, player));
        Assert.Equal("SUCCESS", FinishTraining(Opener, player, level: 1));
        // the game repeats a request if the response was lost: this must have no effect, and cost nothing
        Assert.Equal("SUCCESS", FinishTraining(Opener, player, level: 1));
        Assert.Equal(
            (500 - card.GlintcoinsForInstantTrait, money - card.MoneyForInstantTrait),
            (Manager.Glintcoins, OwnClub.Money)
        );
        Assert.Equal("He chose another path", GetTraitCard(player, Builder).WhyNotLearn);
        Assert.Equal("SUCCESS", FinishTraining(Opener, player));
        Assert.Equal("SUCCESS", FinishTraining(Dasher, player));
        Assert.Equal("SUCCESS", FinishTraining(Dasher, player));
        Assert.Equal("He needs more experience", GetTraitCard(player, Opener).WhyNotLearn);
        // traits that depend on the removed one are removed too
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RemoveTrait(Opener, player.Id)).Status);
        Assert.Empty(player.Traits);
    }

    [Fact]
    public void Free_weeks_are_spent_before_Glintcoins()
    {
        var player = FindExperiencedPlayer();
        World.Managers.Edit(Manager).Academy.FreeWeeks = 2;
        Assert.True(GetTraitCard(player, Opener).CanUseFreeWeeksForInstantTrait);
        Assert.Equal("SUCCESS", FinishTraining(Opener, player));
        Assert.Equal((1, 500), (Manager.Academy.FreeWeeks, Manager.Glintcoins));
        Assert.Equal("SUCCESS", FinishTraining(Opener, player));
        World.Managers.Edit(Manager).Academy.FreeWeeks = 1;
        // the third level takes two weeks, so the one free week is only enough once the first week has passed
        Assert.False(GetTraitCard(player, Opener).CanUseFreeWeeksForInstantTrait);
        Assert.Equal("SUCCESS", SendToAcademy(Opener, player));
        Assert.False(GetTraitCard(player, Opener).CanUseFreeWeeksToFinish);
        TestServer.Advance(TimeSpan.FromMinutes(7 * 15 + 1));
        Assert.True(GetTraitCard(player, Opener).CanUseFreeWeeksToFinish);
        Assert.Equal("SUCCESS", FinishTraining(Opener, player));
        Assert.Equal((0, 500, 3), (Manager.Academy.FreeWeeks, Manager.Glintcoins, player.Traits.Single().Level));
    }
}
