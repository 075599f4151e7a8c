namespace Vantrel.Server;

/// <summary>What managers want to find again.</summary>
sealed class Bookmarks
{
    const int MostOfAManager = 200;

    readonly World world;

    /// <summary>How to describe what can be bookmarked, by the game's names for its kinds; null for what isn't there.</summary>
    readonly OrderedDictionary<string, Func<int, Bookmark?>> kinds;

    public Bookmarks(World world)
    {
        this.world = world;
        kinds = new() { ["Player"] = PlayerWith, ["Team"] = TeamWith, ["Match"] = MatchWith, ["League"] = LeagueWith };
    }

    public IReadOnlyList<string> Kinds => kinds.Keys;

    /// <summary>Those of one kind, the latest first. What is gone from the world is left out.</summary>
    public List<Bookmark> Of(Manager manager, string kind) =>
        [.. Kept(manager).Where(kept => kept.Kind == kind).Reverse().Select(Write).OfType<Bookmark>()];

    /// <summary>Whoever bookmarks a thing again keeps the bookmark that he has.</summary>
    public KeptBookmark Add(Manager manager, string kind, int thing_id)
    {
        if (Kept(manager).FirstOrDefault(kept => kept.Kind == kind && kept.ThingId == thing_id) is { } own) return own;
        var added = new KeptBookmark { ManagerId = manager.id, Kind = kind, ThingId = thing_id };
        if (Write(added) == null) throw new Refusal("This can't be bookmarked.");
        if (Kept(manager).Count() == MostOfAManager) throw new Refusal($"You have {MostOfAManager} bookmarks already. Please remove one first!");
        return world.KeptBookmarks.Add(added);
    }

    public void Remove(Manager manager, int id) => world.KeptBookmarks.Remove(
        Kept(manager).FirstOrDefault(kept => kept.id == id) ?? throw new Refusal("This bookmark has been removed already."));

    IEnumerable<KeptBookmark> Kept(Manager manager) => world.KeptBookmarks.Where(kept => kept.ManagerId == manager.id);

    Bookmark? Write(KeptBookmark kept)
    {
        var written = kinds.GetValueOrDefault(kept.Kind)?.Invoke(kept.ThingId);
        if (written != null) (written.id, written.bookmark_action_type, written.action_id) = (kept.id, kept.Kind, kept.ThingId);
        return written;
    }

    Bookmark? PlayerWith(int id) => world.Cricketers.Find(id) is { } player
        ? new() { name = player.Name, team_id = player.ClubId, team_name = world.Clubs[player.ClubId].Name } : null;

    Bookmark? TeamWith(int id) => world.Clubs.Find(id) is { } club
        ? new() { name = world.Managers[club.ManagerId].Name, team_id = club.id, team_name = club.Name } : null;

    Bookmark? MatchWith(int id)
    {
        if (world.Matches.Find(id) is not { } match) return null;
        bool has_started = match.Status != MatchStatus.Future;
        return new()
        {
            name = $"{world.Clubs[match.HomeId].Name} - {world.Clubs[match.AwayId].Name}",
            has_match_started = has_started,
            time = has_started ? 0 : world.Clock.SecondsTo(world.Seasons.StartOf(match.Round)),
        };
    }

    Bookmark? LeagueWith(int id) => world.Leagues.Find(id) is { } league ? new() { name = $"League {league.Name}" } : null;
}

sealed class KeptBookmark : Entity
{
    public int ManagerId;
    public string Kind = "";
    public int ThingId;
}
