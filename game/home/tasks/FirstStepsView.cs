namespace Vantrel.Game;

/// <summary>Lists the first steps of a new manager, grouped by the manager level that unlocks them.</summary>
public sealed class FirstStepsView() : LoadedPopup("First steps")
{
    public readonly Message Words = new(
        "You seem to be a quick learner. I have prepared a short to-do list to make you understand the game better and earn reputation points.", Mood.Happy);

    readonly Column list = new() { Gap = Space.Small };

    public IEnumerable<FirstStepRow> Steps => list.Children.OfType<FirstStepRow>();

    public void Show(List<CheckListItem> steps)
    {
        list.DestroyChildren();
        int level = 0;
        foreach (var step in steps)
        {
            if (step.ManagerLevel != level) list.Add(new Heading($"Manager level {level = step.ManagerLevel}"));
            list.Add(new FirstStepRow(step));
        }
    }

    public override bool ComesBack => true;

    protected override Node BuildContents() => new Column { Gap = Space.Medium, Children = [Words, Sheet.Long(list)] };
}

public sealed class FirstStepRow : Touchable
{
    public readonly CheckListItem Item;

    readonly Paragraph title;

    public FirstStepRow(CheckListItem item)
    {
        (Item, Corner) = (item, Space.SmallCorner);
        var (icon, color) = item.IsCompleted ? (Icon.CheckCircle, Palette.Lime) : item.ShouldBeLocked ? (Icon.Lock, Palette.Off)
            : (Icon.CircleOutline, Palette.Quiet);
        title = new(Markup.Escape(item.Title), Letter.SmallName.In(item.ShouldBeLocked ? Palette.Quiet : Palette.Text)) { Grow = 1, Lines = 2, Marked = true };
        Add(new Panel
        {
            Tone = item.IsCompleted || item.ShouldBeLocked ? Tone.Well : Tone.Normal, Padding = Space.Medium,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children = [new Symbol(icon, color, 44), title, new Amount(Currency.Reputation, $"{item.Mrp}")],
                },
            ],
        });
    }

    /// <summary>Highlights the title letter by letter, to draw attention to the step.</summary>
    public async Task LightUp()
    {
        const double Apart = .1;
        for (int lit = 1; lit <= Item.Title.Length; lit++)
        {
            title.Text = $"<color={Palette.Lime}>{Markup.Escape(Item.Title[..lit])}</color>{Markup.Escape(Item.Title[lit..])}";
            await Screen!.Time.RealSeconds(Apart);
        }
    }
}
