/*
 * Finds alliances that have climbed into one of the top places within the last day. No earlier
 * ranking is stored: Find rebuilds it by subtracting the points that each alliance has won since,
 * then compares the two orders place by place. StoryPublisher drops stories whose key has been
 * published before and weighs the rest.
 */
namespace Vantrel.Server;

/// <summary>Stories about alliances that overtake each other at the top of the ranking.</summary>
sealed class AlliancePlaces(World world) : StoryFinder(world)
{
    /// <summary>Only stories about this many places at the top are told.</summary>
    const int TopPlaces = 5;

    /// <summary>
    /// The places are worth 42, 40, 38, 36 and 34. The last two are below StoryPublisher.MinWorth
    /// on their own, so they need a bonus for concerning a reader.
    /// </summary>
    const int WorthOfFirstPlace = 42;
    const int LossPerPlace = 2;

    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Everybody chipped in. Thank you all!", "Better together."],
            ["Some of us win matches. The rest of us bring biscuits.", "Rankings go up and down. Today it was up."],
            ["Just as I expected.", "About time."],
            ["Onwards and upwards!", "Who's next?!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Congratulations from just behind you!", "Well deserved."],
            ["It had to happen to somebody.", "The view's quite nice from here, too."],
            ["Enjoy it while it lasts.", "Give us a few days."],
            ["We'll be back in front tomorrow!", "We're coming for you!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var ranking = World.Alliances.RankAlliances();
        // The sort is stable, so alliances that were level yesterday keep today's order and don't
        // count as having swapped places.
        var yesterdaysRanking = ranking
            .OrderByDescending(alliance => World.Alliances.PointsOf(alliance) - PointsWonToday(alliance))
            .ToList();
        foreach (var (i, alliance) in ranking.Take(TopPlaces).Index())
        {
            var overtaken = yesterdaysRanking[i];
            bool hasRisen = yesterdaysRanking.IndexOf(alliance) > i;
            // Makes sure that the text is true. If the order A, B, C becomes B, C, A, then C has
            // risen to second place, but B, who held it, has risen as well. Only the story of B
            // overtaking A is told.
            bool hasOtherFallen = ranking.IndexOf(overtaken) > i;
            if (!hasRisen || !hasOtherFallen)
                continue;
            string points = Quantity.Of(World.Alliances.PointsOf(alliance), "point");
            // With the place and the season in the key, an alliance that regains the same place in
            // the same season isn't reported again.
            yield return new()
            {
                Key = $"{alliance.Id} {i} {today.Season}",
                Worth = WorthOfFirstPlace - LossPerPlace * i,
                Title = $"{alliance.Name} up to {Ordinal.Of(i + 1)}",
                Text = $"They've overtaken {overtaken.Name} in the alliance ranking, with {points}.",
                MainClub = FoundersClubOf(alliance),
                OtherClubs = [FoundersClubOf(overtaken)],
            };
        }
    }

    /// <summary>
    /// Counts a sliding day back from now, not a calendar day. An entry exactly one day old is left
    /// out.
    /// </summary>
    int PointsWonToday(Alliance alliance) =>
        alliance.Log.Where(entry => entry.At > World.Now - WorldClock.Day).Sum(entry => entry.Points);

    /// <summary>
    /// Stories are about clubs, so the founder's club stands for the alliance when the writer and
    /// the readers' bonuses are determined.
    /// </summary>
    Club FoundersClubOf(Alliance alliance) => ClubOf(World.Managers[alliance.FounderId].ClubId);
}
