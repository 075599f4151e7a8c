namespace Vantrel.Game;

/// <summary>The squad's changes on one day, with a card for each player concerned.</summary>
public sealed class SquadDayChanges : Column
{
    readonly Heading heading = new("");
    readonly Column players = new() { Gap = Space.Small };

    public SquadDayChanges()
    {
        Gap = Space.Small;
        Padding = new Inset(0, 0, 0, Space.Medium);
        Add(heading);
        Add(players);
    }

    public void Show(string date, IEnumerable<SquadChangeRow> changes, Action<Player> open)
    {
        heading.Text = date;
        players.DestroyChildren();
        int gained = 0;
        foreach (var player in changes.GroupBy(change => change.Player.Id))
        {
            var who = player.First().Player;
            if (CreateFacts(player).ToArray() is not { Length: > 0 } facts)
                continue;
            players.Add(CreateCard(who, SkillIndexGain(player), facts)).Pressed = () => open(who);
            gained += SkillIndexGain(player);
        }
        heading.Note =
            gained > 0 ? $"+{Format.Number(gained)} skill index"
            : players.Children.Count == 0 ? "no changes"
            : "";
    }

    static int SkillIndexGain(IEnumerable<SquadChangeRow> changes) =>
        changes.Where(change => change.IsTraining).Sum(change => change.SkillIndexIncrease);

    static PressableArea CreateCard(Player player, int gain, Node[] changes)
    {
        var picture = new PlayerPicture { Width = 84, Height = 92 };
        picture.Show(player);
        var name = new Row
        {
            Height = 34,
            Gap = Space.Small,
            Children = [new Label(player.Name, TextStyles.Name) { Grow = 1 }],
        };
        if (gain > 0)
            name.Add(new Label($"+{Format.Number(gain)}", TextStyles.SmallScore.Sized(36).In(Palette.Lime)));
        var facts = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [name, .. changes],
        };
        return new()
        {
            Corner = Space.Corner,
            Name = player.Name,
            Child = new Panel
            {
                Padding = new Inset(Space.Small + 2, Space.Small + 2, Space.Medium, Space.Small + 2),
                Child = new Row { Gap = Space.Medium, Children = [picture, facts] },
            },
        };
    }

    /// <summary>
    /// Creates the lines about a player's day: his training, and how each skill has changed. Skills that are back at
    /// their old level are left out. If a skill has lost a level, a line explains that he is past his best.
    /// </summary>
    static IEnumerable<Node> CreateFacts(IEnumerable<SquadChangeRow> changes)
    {
        foreach (
            string focus in changes
                .Where(change => change.IsTraining)
                .Select(change => change.SkillOrTraining)
                .Distinct()
        )
            yield return CreateCause(TrainingNameOf(focus));
        // the changes are listed from newest to oldest, so the last one has the level from which the day started
        var levels = changes
            .Where(change => !change.IsTraining)
            .GroupBy(change => change.SkillOrTraining)
            .Select(skill => new LevelChangeRow(
                new()
                {
                    SkillOrTraining = skill.Key,
                    FromLevel = skill.Last().FromLevel,
                    ToLevel = skill.First().ToLevel,
                }
            ))
            .Where(level => level.LevelsGained != 0)
            .ToList();
        if (levels.Exists(level => level.LevelsGained < 0 && !level.IsCondition))
            yield return CreateCause("Past his best: each new season takes its toll");
        foreach (var level in levels)
            yield return level;
    }

    static Label CreateCause(string text) => new(text, TextStyles.Note) { Height = 28 };

    /// <summary>
    /// The name of a training session. If both skills of a discipline were trained, it is named after the discipline.
    /// </summary>
    static string TrainingNameOf(string skills)
    {
        string discipline = skills.Split(' ')[0];
        bool both = skills.Split(", ") is { Length: 2 } pair && pair.All(skill => skill.StartsWith(discipline));
        return $"{(both ? discipline : TrainingType.DisplayText(skills))} training";
    }
}
