namespace Vantrel.Server.Tests;

/// <summary>Base class for tests in which the manager's club can enter the Challenger Cup and the Independence Cup.</summary>
public abstract class SeasonCupManagerTests : ManagerTests
{
    /// <summary>A day in the world, in real time.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    /// <summary>
    /// Moves the club from the qualifiers to a regular league, and gives the manager enough reputation for every cup.
    /// </summary>
    private protected void QualifyForCups() =>
        ChangeWorld(() =>
        {
            World.LeaguePlaces.Replace(OwnClub, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]);
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Glintcoins = 100;
            Manager.Reputation = 2000;
        });

    /// <summary>Advances the world hour by hour, and fails if the condition isn't met within some days.</summary>
    private protected void PlayUntil(Func<bool> condition, int maxDays)
    {
        for (int hours = 0; hours < 24 * maxDays && !condition(); hours++)
            TestServer.Advance(day / 24);
        Assert.True(condition());
    }

    private protected ChallengerCupPage GetChallengerCup() => Game.Send(ApiHelper.GetChallengerCup());

    /// <summary>Enters the Challenger Cup with a boost, and waits for the draw.</summary>
    private protected (Cup Cup, CupEntry Entry) BeginChallengerCup()
    {
        const int BattingBoost = 1;
        QualifyForCups();
        Game.ExpectSuccess(ApiHelper.EnterChallengerCup());
        Game.ExpectSuccess(ApiHelper.SetChallengerCupBoost(BattingBoost));
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        PlayUntil(() => !cup.IsOpen, maxDays: 25);
        return (cup, World.CupRounds.EntryOf(cup, OwnClub)!);
    }

    /// <summary>Buys as many tickets for the Independence Cup as a club can have, and returns the entries.</summary>
    private protected List<CupEntry> EnterIndependenceCupWithFiveTeams()
    {
        QualifyForCups();
        for (int ticket = 1; ticket <= 5; ticket++)
            Assert.Equal(ticket, Game.Send(ApiHelper.EnterIndependenceCup()).Cup.TicketCount);
        return World.EntriesOf[OwnClub.Id];
    }

    private protected void PlayUntilIndependenceCupIsDrawn(List<CupEntry> entries) =>
        PlayUntil(() => entries.TrueForAll(entry => !World.Cups[entry.CupId].IsOpen), maxDays: 30);

    private protected IEnumerable<string> GetIndependenceCupNotices() =>
        World
            .Notices.NoticesOf(Manager)
            .Select(notice => notice.Message)
            .Where(text => text.Contains("Independence Cup"));
}
