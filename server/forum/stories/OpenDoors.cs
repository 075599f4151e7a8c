/*
 * Yields a story for each open alliance that still has room and already has a fair number of
 * members. Find reads the whole alliance table on each call and keeps no state; the season in the
 * key is what holds an alliance to one story a season. The founder's club speaks for the alliance
 * as the main club.
 */
namespace Vantrel.Server;

/// <summary>Stories about alliances with free places that anybody can take.</summary>
sealed class OpenDoors(World world) : StoryFinder(world)
{
    const int MinMembers = 6;

    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Everybody is welcome.", "Better together. Come in!"],
            ["An empty window lets in the cold.", "We take anybody. You can tell."],
            ["These are the best seats in the house.", "Our places never stay free for long."],
            ["Who's first?!", "Quick, before we're full!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var alliance in World.AllianceTable)
        {
            int members = World.MembersIn[alliance.Id].Count;
            // Zero for a full alliance, which is skipped below, so the title names at least one
            // place.
            int freePlaces = ClubRules.MaxAllianceMembers - members;
            if (!alliance.IsOpen || freePlaces <= 0 || members < MinMembers)
                continue;
            yield return new()
            {
                Key = $"{alliance.Id} {today.Season}",
                Worth = 34,
                Title = $"{alliance.Name} has {Quantity.Of(freePlaces, "free place")}",
                Text =
                    $"Level {World.Alliances.LevelOf(alliance)}, {members} members, and the door is open: just walk in.",
                MainClub = ClubOf(World.Managers[alliance.FounderId].ClubId),
            };
        }
    }
}
