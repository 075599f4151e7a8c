/*
 * Yields the routes lazily, so the world is read while the caller enumerates, not when the method
 * is called. Reflection supplies pages that can be built from default values alone; the remaining
 * steps pick ids from the world for pages that need them. Nothing removes duplicates, so a route
 * can come up twice.
 */
namespace Vantrel.Trials;

/// <summary>Lists the pages that a manager can open.</summary>
static class PageRoutes
{
    /// <summary>
    /// Pages for managers without a club or a league, and pages that only show what is passed to them.
    /// </summary>
    static readonly Type[] excluded =
    [
        typeof(ToSignup),
        typeof(ToSocialSignup),
        typeof(ToNewClub),
        typeof(ToLogin),
        typeof(ToLanding),
        typeof(ToFrame),
        typeof(ToTutorialMatch),
        typeof(ToReclaimLeague),
        typeof(ToLockPage),
    ];

    /// <summary>
    /// Returns routes to all pages that need no arguments, and to the pages of some players, clubs and matches.
    /// </summary>
    public static IEnumerable<Route> Of(World world, Manager manager)
    {
        foreach (var type in Routes.Pages.Keys.Except(excluded).OrderBy(type => type.Name))
        {
            // The longest public constructor decides: one required parameter rules the type out
            // here, while a constructor without parameters passes, because All is true for an
            // empty list.
            var constructor = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length)!;
            var parameters = constructor.GetParameters();
            if (parameters.All(parameter => parameter.HasDefaultValue))
                yield return (Route)constructor.Invoke([.. parameters.Select(parameter => parameter.DefaultValue)]);
        }

        var club = world.Clubs[manager.ClubId];
        // Needs a squad of at least six; with exactly six, index 5 and the last index give the
        // same player twice.
        foreach (int id in new[] { club.PlayerIds[0], club.PlayerIds[5], club.PlayerIds[^1] })
        {
            yield return new ToPlayer(id);
            yield return new ToTraining(id);
        }
        // An auction of the club that is also among the first two is yielded twice.
        foreach (var auction in world.Auctions.Take(2).Concat(world.AuctionsOf[club.Id]))
        {
            yield return new ToPlayer(auction.PlayerId);
            yield return new ToAuctionPopup(auction.PlayerId);
        }
        // Ascending order makes FindLast return the latest ended match, and Take(2) below the
        // earliest two that haven't ended.
        var matches = world.MatchesOf(club.Id).OrderBy(match => match.StartsAt).ToList();
        if (matches.FindLast(match => match.Status == MatchStatus.Ended) is { } last)
            yield return new ToMatchSummary(last.Id);
        foreach (var match in matches.Where(match => match.Status != MatchStatus.Ended).Take(2))
        {
            yield return new ToMatch(match.Id);
            yield return match.Status == MatchStatus.Live ? new ToLiveMatch(match.Id) : new ToLineup(match.Id);
        }
        if (
            world.Alliances.AllianceOf(manager) is { } alliance
            && world.AllianceMatchDays.CurrentMatchDayOf(alliance) is { } day
        )
            yield return new ToLineup(AllianceMatchDayId: day.Id);
        // First throws if no manager is run by the computer.
        int rival = world.Managers.First(other => other.IsComputer).ClubId;
        yield return new ToTeam(rival);
        yield return new ToChallenge(rival, "Challenge");
        yield return new ToSeries(rival);
        if (world.ForumThreads.FirstOrDefault() is { } thread)
            yield return new ToForumPost(thread.Id);
    }
}
