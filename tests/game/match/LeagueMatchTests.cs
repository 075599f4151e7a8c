using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests about the next league match of the manager's club.</summary>
public abstract class LeagueMatchTests : ClubTests
{
    private protected readonly ClubMatch match;

    protected LeagueMatchTests()
    {
        JoinLeague();
        Game.SeenHints.Add("t20_intro_vessi_popups");
        match = ReadWorld(() =>
            World.Matches.Where(match => match.Has(Manager.ClubId)).MinBy(match => match.StartsAt)!
        );
    }

    /// <summary>Lets time pass until a certain part of the match is over.</summary>
    /// <param name="part">From 0, when the match begins, to 1, when it ends.</param>
    protected void AdvanceMatchTo(double part)
    {
        long time = match.StartsAt + (long)(part * (match.EndsAt - match.StartsAt));
        double seconds = ReadWorld(() => World.Clock.SecondsTo(time));
        AdvanceTime((int)seconds + 1);
    }

    protected void AdvanceToEndOfMatch() => AdvanceMatchTo(1.01);

    /// <summary>Opens the page of the match while a certain part of the match is over.</summary>
    protected void WatchMatchFrom(double part)
    {
        AdvanceMatchTo(part);
        Go(new ToLiveMatch(match.Id));
        WaitForLiveMatch();
    }

    protected void WaitForLiveMatch() => Driver.WaitUntil(() => LiveView != null);

    /// <summary>The page that shows the match live, or null while it isn't open.</summary>
    protected LiveMatchView? LiveView => Driver.Screen.FindDeep<LiveMatchView>();

    /// <summary>
    /// The first player at the wicket whom the page shows, or null if it is still empty. Not always the batsman on strike:
    /// the next one may still be on his way.
    /// </summary>
    private protected PlayerCard? FirstPlayerCard => LiveView?.FindDeep<PlayerCard>(card => card.PlayerId > 0);

    /// <summary>The match as far as the page has shown it.</summary>
    protected Match LiveMatch => LiveView!.Match;
}
