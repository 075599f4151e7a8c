/*
 * Fills a popup with checklist steps, under a heading wherever the manager level changes. Show
 * rebuilds the whole column from the list it receives, with one FirstStepRow per step, and Rows
 * picks those rows out from among the headings. A row sets its colours, icon and reward from its
 * item at construction, so a step that changes later looks different only after another Show.
 * HighlightTitle needs a row that is already on a screen, because it takes its timing from there.
 */
namespace Vantrel.Game;

/// <summary>Lists the first steps of a new manager, grouped by the manager level that unlocks them.</summary>
public sealed class FirstStepsView() : LoadedPopup("First steps")
{
    public readonly AssistantMessage Introduction = new(
        "You seem to be a quick learner. I have prepared a short to-do list to help you understand the game better and earn reputation points.",
        Mood.Happy
    );

    readonly Column list = new() { Gap = Space.Small };

    public IEnumerable<FirstStepRow> Rows => list.Children.OfType<FirstStepRow>();

    public void Show(List<ChecklistItem> steps)
    {
        list.DestroyChildren();
        // Steps must arrive sorted by level, since a heading is added at each change: levels 1, 1,
        // 2 give two headings, but 1, 2, 1 give three. A step of level 0 at the start gets none.
        int level = 0;
        foreach (var step in steps)
        {
            if (step.ManagerLevel != level)
            {
                level = step.ManagerLevel;
                list.Add(new Heading($"Manager level {level}"));
            }
            list.Add(new FirstStepRow(step));
        }
    }

    public override bool ReturnsWithPage => true;

    protected override Node BuildContents() =>
        new Column { Gap = Space.Medium, Children = [Introduction, Sheet.Scrollable(list)] };
}

public sealed class FirstStepRow : PressableArea
{
    public readonly ChecklistItem Item;

    readonly Paragraph title;

    public FirstStepRow(ChecklistItem item)
    {
        Item = item;
        Corner = Space.SmallCorner;
        var titleStyle = TextStyles.SmallName.WithColor(item.IsLocked ? Palette.Muted : Palette.Text);
        // HasMarkup lets HighlightTitle insert a colour tag later, so the plain title has to be
        // escaped here as well.
        title = new(Markup.Escape(item.Title), titleStyle)
        {
            Grow = 1,
            MaxLines = 2,
            HasMarkup = true,
        };
        var reward = new Amount(Currency.Reputation, $"{item.Reputation}");
        Add(
            new Panel
            {
                Tone = item.IsCompleted || item.IsLocked ? Tone.Well : Tone.Normal,
                Padding = Space.Medium,
                Child = new Row { Gap = Space.Medium, Children = [CreateIcon(item), title, reward] },
            }
        );
    }

    static IconView CreateIcon(ChecklistItem item)
    {
        const float Size = 44;
        // Completion is checked first, so a step that is both completed and locked gets the check
        // mark.
        if (item.IsCompleted)
            return new(Icon.CheckCircle, Palette.Lime, Size);
        return item.IsLocked ? new(Icon.Lock, Palette.Disabled, Size) : new(Icon.CircleOutline, Palette.Muted, Size);
    }

    /// <summary>Highlights the title letter by letter, to draw attention to the step.</summary>
    public async Task HighlightTitle()
    {
        const double SecondsPerLetter = .1;
        for (int letterCount = 1; letterCount <= Item.Title.Length; letterCount++)
        {
            // The title is cut before it is escaped, so the cut can't fall inside an escape
            // sequence.
            string highlighted = Markup.Escape(Item.Title[..letterCount]);
            string rest = Markup.Escape(Item.Title[letterCount..]);
            title.Text = $"<color={Palette.Lime}>{highlighted}</color>{rest}";
            await Screen!.Time.RealSeconds(SecondsPerLetter);
        }
    }
}
