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

    /// <param name="open">Called when the manager presses a player's card.</param>
    public void Show(string date, IReadOnlyCollection<SquadChangeRow> changes, Action<Player> open)
    {
        players.DestroyChildren();
        foreach (var playerChanges in changes.GroupBy(change => change.Player.Id))
        {
            var facts = CreateFacts(playerChanges);
            if (facts.Count == 0)
                continue;
            var player = playerChanges.First().Player;
            var card = players.Add(CreateCard(player, GetSkillIndexGain(playerChanges), facts));
            card.Pressed = () => open(player);
        }

        heading.Text = date;
        int totalGain = GetSkillIndexGain(changes);
        if (totalGain > 0)
            heading.Note = $"+{Format.Number(totalGain)} skill index";
        else
            heading.Note = players.Children.Count == 0 ? "no changes" : "";
    }

    static int GetSkillIndexGain(IEnumerable<SquadChangeRow> changes) =>
        changes.Where(change => change.IsTraining).Sum(change => change.SkillIndexIncrease);

    static PressableArea CreateCard(Player player, int gain, List<Node> facts)
    {
        var picture = new PlayerPicture { Width = 84, Height = 92 };
        picture.Show(player);
        var heading = new Row
        {
            Height = 34,
            Gap = Space.Small,
            Children = [new Label(player.Name, TextStyles.Name) { Grow = 1 }],
        };
        if (gain > 0)
            heading.Add(
                new Label($"+{Format.Number(gain)}", TextStyles.SmallScore.WithSize(36).WithColor(Palette.Lime))
            );
        var description = new Column
        {
            Grow = 1,
            Gap = 2,
            Children = [heading, .. facts],
        };
        var panel = new Panel
        {
            Padding = new Inset(Space.Small + 2, Space.Small + 2, Space.Medium, Space.Small + 2),
            Child = new Row { Gap = Space.Medium, Children = [picture, description] },
        };
        return new()
        {
            Corner = Space.Corner,
            Name = player.Name,
            Child = panel,
        };
    }

    /// <summary>
    /// Creates the lines about a player's day: his training, and how each skill has changed. If a skill has lost a
    /// level, a line explains that he is past his best.
    /// </summary>
    static List<Node> CreateFacts(IEnumerable<SquadChangeRow> changes)
    {
        var facts = new List<Node>();
        var trainings = changes.Where(change => change.IsTraining).Select(change => change.SkillOrTraining);
        foreach (string training in trainings.Distinct())
            facts.Add(CreateCause(GetTrainingName(training)));
        var levelChanges = CreateLevelChanges(changes.Where(change => !change.IsTraining));
        if (levelChanges.Exists(change => change.LevelsGained < 0 && !change.IsCondition))
            facts.Add(CreateCause("Past his best: each new season takes its toll"));
        facts.AddRange(levelChanges);
        return facts;
    }

    /// <summary>
    /// Creates a row for each skill that has changed. Skills that are back at their old level are left out.
    /// </summary>
    static List<LevelChangeRow> CreateLevelChanges(IEnumerable<SquadChangeRow> changes)
    {
        var rows = new List<LevelChangeRow>();
        foreach (var skillChanges in changes.GroupBy(change => change.SkillOrTraining))
        {
            // the changes are listed from newest to oldest, so the last one has the level from which the day started
            var dayChange = new SquadChangeRow
            {
                SkillOrTraining = skillChanges.Key,
                FromLevel = skillChanges.Last().FromLevel,
                ToLevel = skillChanges.First().ToLevel,
            };
            if (dayChange.FromLevel != dayChange.ToLevel)
                rows.Add(new(dayChange));
        }
        return rows;
    }

    static Label CreateCause(string text) => new(text, TextStyles.Note) { Height = 28 };

    /// <summary>
    /// The name of a training session. If both skills of a discipline were trained, it is named after the discipline.
    /// </summary>
    static string GetTrainingName(string skills)
    {
        string[] skillNames = skills.Split(", ");
        string discipline = skills.Split(' ')[0];
        bool areBothTrained = skillNames.Length == 2 && skillNames.All(skill => skill.StartsWith(discipline));
        string name = areBothTrained ? discipline : TrainingType.GetDisplayText(skills);
        return $"{name} training";
    }
}
