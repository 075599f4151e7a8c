namespace Vantrel.Server;

/// <summary>What has changed in the squads of managers: levels, and what trainings have brought.</summary>
sealed class SquadLog(World world)
{
    const int KeptOfAClub = 240;

    /// <summary>So many milestones are kept, and so many trainings.</summary>
    const int KeptForLong = 600;

    static readonly (string Key, Func<Cricketer, int> Level)[] levels =
    [
        .. Skill.All.Select(skill => (skill.Key, (Func<Cricketer, int>)(player => SkillPoints.LevelOf(skill.Of(player))))),
        ("experience", player => SkillPoints.LevelOf(player.Experience)), ("form", player => SkillPoints.LevelOf(player.Form)),
        ("fitness", player => SkillPoints.LevelOf(player.Fitness)),
    ];

    /// <summary>The latest first. Days are told as a whole: what one has brought doesn't shrink while the next goes on.</summary>
    public IEnumerable<SquadChange> Of(Club club)
    {
        var all = world.SquadChangesOf[club.Id];
        int from = all.Count > KeptOfAClub ? world.Clock.DayOf(all[^KeptOfAClub].At) : 0;
        return all.AsEnumerable().Reverse().TakeWhile(change => world.Clock.DayOf(change.At) >= from);
    }

    /// <summary>The levels that a player has reached for his club and still has, the latest first.</summary>
    public IEnumerable<SquadChange> MilestonesOf(Cricketer player) => world.SquadChangesOf[player.ClubId].AsEnumerable().Reverse().Where(change =>
        change.PlayerId == player.Id && IsMilestone(change) && change.To <= levels.First(level => level.Key == change.Skill).Level(player));

    /// <summary>What a club has trained, the latest first.</summary>
    public IEnumerable<SquadChange> TrainingsOf(Club club) => world.SquadChangesOf[club.Id].AsEnumerable().Reverse().Where(IsTraining);

    static bool IsTraining(SquadChange change) => change.Focus != "";

    static bool IsMilestone(SquadChange change) => !IsTraining(change) && change.To > change.From && !ComesAndGoes(change);

    static bool ComesAndGoes(SquadChange change) => change.Skill is "form" or "fitness";

    /// <summary>Notes the levels that a player reaches or loses by something.</summary>
    public void Watch(Cricketer player, Action change)
    {
        if (world.Clubs.Find(player.ClubId) is not { } club || !world.IsManaged(club.Id))
        {
            change();
            return;
        }
        var before = levels.Select(level => level.Level(player)).ToArray();
        change();
        foreach (var ((key, level), was) in levels.Zip(before))
            if (level(player) is var now && now != was) Note(player, new() { Skill = key, From = was, To = now });
    }

    public void NoteTraining(Cricketer player, Focus focus, int increase)
    {
        if (!world.IsManaged(player.ClubId)) return;
        var skill = focus.Skills[0].Skill;
        int level = SkillPoints.LevelOf(skill.Of(player));
        Note(player, new() { Focus = focus.Name, Increase = increase, Skill = skill.Key, From = level, To = level });
    }

    void Note(Cricketer player, SquadChange change)
    {
        (change.PlayerId, change.ClubId, change.At) = (player.Id, player.ClubId, world.Clock.Unix);
        if (ComesAndGoes(change) && EarlierToday(change) is { } earlier)
        {
            // it is told once a day: from where it has gone, and where to
            change.From = earlier.From;
            world.SquadChanges.Remove(earlier);
            if (change.From == change.To) return;
        }
        world.SquadChanges.Add(change);
        var (isMilestone, isTraining) = (IsMilestone(change), IsTraining(change));
        var alike = world.SquadChangesOf[player.ClubId].Where(one => IsMilestone(one) == isMilestone && IsTraining(one) == isTraining).ToList();
        if (alike.Count > (isMilestone || isTraining ? KeptForLong : KeptOfAClub)) world.SquadChanges.Remove(alike[0]);
    }

    SquadChange? EarlierToday(SquadChange change) => world.SquadChangesOf[change.ClubId].FindLast(one =>
        one.PlayerId == change.PlayerId && one.Skill == change.Skill && world.Clock.DayOf(one.At) == world.Clock.DayOf(change.At));
}

/// <summary>A level that has changed or, with a focus, a training and the level at which it has left what was trained most.</summary>
sealed class SquadChange : Entity
{
    public int ClubId, PlayerId;

    /// <summary>The real Unix time.</summary>
    public long At;
    public string Skill = "";
    public int From, To;
    public string Focus = "";
    public int Increase;
}

sealed partial class World
{
    public Table<SquadChange> SquadChanges => field ??= Table<SquadChange>();
    public Index<int, SquadChange> SquadChangesOf => field ??= SquadChanges.By(change => change.ClubId);
    public SquadLog SquadLog => field ??= Part<SquadLog>();
}
