namespace Vantrel.Server.Tests;

public sealed class AcademyTests : ManagerTests
{
    // the IDs of three batting traits: a player learns either of the first two, and later the third
    const int Opener = 1;
    const int Builder = 2;
    const int Dasher = 4;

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

    void SetFreeWeeks(int weeks) => World.Managers.Edit(Manager).Academy.FreeWeeks = weeks;

    void SendToAcademy(int trait, Cricketer player) => Game.ExpectSuccess(ApiHelper.SendToAcademy(trait, player.Id));

    /// <summary>Pays for the next level of a trait, so that the player learns it at once.</summary>
    void LearnNow(int trait, Cricketer player) => Game.ExpectSuccess(ApiHelper.LearnTraitNow(trait, player.Id, 0));

    PlayerTrait GetTraitCard(Cricketer player, int trait)
    {
        var tree = Game.Send(ApiHelper.GetTraitTrees(player.Id)).Batting;
        return tree.Tier1.Concat(tree.Tier2).Single(card => card.Id == trait);
    }

    [Fact]
    public void Player_misses_a_week_of_matches_and_returns_with_a_trait()
    {
        var player = FindExperiencedPlayer();
        World.Managers.Edit(Manager).FiveOvers.PlayerIds = [player.Id];
        Assert.Contains(player, World.FiveOverSides.SideOf(OwnClub));
        var academyPage = Game.Send(ApiHelper.GetEliteAcademyPage());
        var candidate = academyPage.QualifiedSquad.Players.Single(one => one.Id == player.Id);
        Assert.Equal(1, candidate.MinWeeksToLearnTrait);

        SendToAcademy(Opener, player);

        Assert.DoesNotContain(World.AvailableOf(OwnClub), other => other.Id == player.Id);
        Assert.DoesNotContain(player, World.FiveOverSides.SideOf(OwnClub));

        TestServer.Advance(week + minute);

        Assert.Contains(World.AvailableOf(OwnClub), other => other.Id == player.Id);
        var learnt = player.Traits.Single();
        Assert.Equal("top_order", learnt.Type);
        Assert.Equal(1, learnt.Level);
        // the first level of this trait makes an opener 4% better
        var shown = Assert.Single(World.CardOf(player).Traits);
        Assert.Equal(4, shown.Effects[0].Value);
    }

    [Fact]
    public void Academy_teaches_one_player_one_trait_at_a_time()
    {
        var student = FindExperiencedPlayer();
        var teammate = World.Cricketers[OwnClub.PlayerIds[1]];

        SendToAcademy(Opener, student);

        var opener = GetTraitCard(student, Opener);
        Assert.True(opener.IsBeingLearnt);
        Assert.Equal(1, opener.WeeksToLearn);
        Assert.InRange(TimeSpan.FromSeconds(opener.TimeLeft), week - 5 * minute, week);
        var builder = GetTraitCard(student, Builder);
        Assert.False(builder.CanBeLearnt);
        Assert.Equal("He is learning something else", builder.WhyNotLearn);
        var studied = World.CardOf(student).Traits.Single();
        Assert.True(studied.IsBeingLearnt);
        Assert.Equal(0, studied.Level);
        Game.ExpectRefusal(ApiHelper.SendToAcademy(Opener, teammate.Id));
        // the game repeats a request if the response was lost
        SendToAcademy(Opener, student);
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
        Assert.Equal(player, World.Academy.NextStudentFor(Manager));
        Assert.True(Academy.CanAttend(player));

        player.Loan = new() { ClubId = World.Clubs.First(club => club != OwnClub).Id, Until = long.MaxValue };
        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        Assert.False(Academy.CanAttend(player));
        player.Loan = null;

        World.Market.Sell(OwnClub, player, 100_000, 24);
        Assert.NotEqual(player, World.Academy.NextStudentFor(Manager));
        var academyPage = Game.Send(ApiHelper.GetEliteAcademyPage());
        Assert.DoesNotContain(academyPage.QualifiedSquad.Players, one => one.Id == player.Id);

        SendToAcademy(Opener, player);
        Assert.False(Academy.CanAttend(player));
    }

    [Fact]
    public void Player_who_has_learnt_everything_is_not_listed_as_inexperienced()
    {
        var player = FindExperiencedPlayer();
        player.Experience = SkillPoints.Max;
        player.Traits = [new() { Type = "top_order", Level = 3 }, new() { Type = "dasher", Level = 3 }];

        var traits = Game.Send(ApiHelper.GetTraitTrees(player.Id));
        var academyPage = Game.Send(ApiHelper.GetEliteAcademyPage());

        Assert.Equal("He has learnt all he can", traits.Bowling.Tier1[0].WhyNotLearn);
        Assert.DoesNotContain(academyPage.InexperiencedPlayers, other => other.Id == player.Id);
    }

    [Fact]
    public void Learning_a_trait_at_once_costs_the_price_that_is_shown()
    {
        var player = FindExperiencedPlayer();
        long money = OwnClub.Money;
        var card = GetTraitCard(player, Opener);

        // the game repeats a request if the response was lost: the second one must have no effect, and cost nothing
        for (int attempt = 0; attempt < 2; attempt++)
            Game.ExpectSuccess(ApiHelper.LearnTraitNow(Opener, player.Id, level: 1));

        Assert.Equal(Glintcoins - card.GlintcoinsForInstantTrait, Manager.Glintcoins);
        Assert.Equal(money - card.MoneyForInstantTrait, OwnClub.Money);
    }

    [Fact]
    public void Traits_follow_one_path_as_far_as_the_players_experience_allows()
    {
        var player = FindExperiencedPlayer();
        Game.ExpectRefusal(ApiHelper.LearnTraitNow(Dasher, player.Id, 0));

        LearnNow(Opener, player);
        Assert.Equal("He chose another path", GetTraitCard(player, Builder).WhyNotLearn);

        // two levels of the first trait open the next one
        LearnNow(Opener, player);
        LearnNow(Dasher, player);
        LearnNow(Dasher, player);
        Assert.Equal("He needs more experience", GetTraitCard(player, Opener).WhyNotLearn);

        // traits that depend on the removed one are removed too
        Game.ExpectSuccess(ApiHelper.RemoveTrait(Opener, player.Id));
        Assert.Empty(player.Traits);
    }

    [Fact]
    public void Free_weeks_are_spent_before_Glintcoins()
    {
        var player = FindExperiencedPlayer();
        SetFreeWeeks(2);
        Assert.True(GetTraitCard(player, Opener).CanUseFreeWeeksForInstantTrait);

        LearnNow(Opener, player);

        Assert.Equal(1, Manager.Academy.FreeWeeks);
        Assert.Equal(Glintcoins, Manager.Glintcoins);
    }

    [Fact]
    public void Free_week_can_replace_the_last_week_of_a_longer_course()
    {
        var player = FindExperiencedPlayer();
        SetFreeWeeks(2);
        LearnNow(Opener, player);
        LearnNow(Opener, player);
        SetFreeWeeks(1);

        // the third level takes two weeks, so the one free week is only enough once the first week has passed
        Assert.False(GetTraitCard(player, Opener).CanUseFreeWeeksForInstantTrait);
        SendToAcademy(Opener, player);
        Assert.False(GetTraitCard(player, Opener).CanUseFreeWeeksToFinish);
        TestServer.Advance(week + minute);
        Assert.True(GetTraitCard(player, Opener).CanUseFreeWeeksToFinish);

        LearnNow(Opener, player);
        Assert.Equal(3, player.Traits.Single().Level);
        Assert.Equal(0, Manager.Academy.FreeWeeks);
        Assert.Equal(Glintcoins, Manager.Glintcoins);
    }
}
