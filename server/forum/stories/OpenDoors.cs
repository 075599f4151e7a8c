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

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from alliance in World.AllianceTable
        let members = World.MembersIn[alliance.Id].Count
        where alliance.IsOpen && World.Alliances.HasRoom(alliance) && members >= MinMembers
        select new Story(
            $"{alliance.Id} {today.Season}",
            34,
            ClubOf(World.Managers[alliance.FounderId].ClubId),
            $"{alliance.Name} has {Quantity.Of(ClubRules.MaxAllianceMembers - members, "free place")}",
            $"Level {World.Alliances.LevelOf(alliance)}, {members} members, and the door is open: just walk in."
        );
}
