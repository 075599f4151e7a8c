namespace Vantrel.Game;

/// <summary>Shows messages of the global chat, two at a time.</summary>
public sealed class ChatBar : Touchable
{
    public const float High = 52;

    const float Line = 22, Rising = .8f, Rolling = .2f;

    readonly Column lines = new() { Anchor = new(0, 1) };
    readonly Node window;
    readonly Panel panel;

    public ChatBar()
    {
        window = new Node { Grow = 1, Height = 2 * Line, Clips = true, Children = [lines] };
        panel = new()
        {
            Tone = Tone.Well, Corner = Space.SmallCorner, Height = High, Along = .5f, Padding = new Inset(Space.Medium, 0), Offset = new(0, 2 * High),
            Children = [new Row { Gap = Space.Medium, Children = [new Symbol(Icon.Forum, Palette.Cyan, 30), window] }],
        };
        (Clips, Height) = (true, High);
        Add(panel);
    }

    public bool IsEmpty => lines.Children.Count == 0;

    /// <summary>Slides the bar into view, once there are messages to show.</summary>
    public void Rise() => panel.MoveTo(default, Rising);

    /// <summary>Removes messages that may no longer be shown, for instance because they have been deleted.</summary>
    public void Remove(Predicate<LeagueMessage> isGone)
    {
        foreach (var line in lines.Children.Cast<Said>().Where(line => isGone(line.Message)).ToList()) line.Destroy();
    }

    /// <summary>Scrolls to the next two messages. The previous ones are removed when the animation has ended.</summary>
    public void Show(LeagueMessage first, LeagueMessage second)
    {
        var before = lines.Children.ToList();
        lines.Add(new Said(first));
        lines.Add(new Said(second));
        if (before.Count == 0) return;
        lines.Offset = new(0, 2 * Line);
        lines.MoveTo(default, Rolling).Then(() => before.ForEach(line => line.Destroy()));
    }

    sealed class Said : Row
    {
        public Said(LeagueMessage message)
        {
            (Message, Height, Gap) = (message, Line, Space.Tiny);
            Children =
            [
                new Label(message.Sender.UserName + ":", Letter.SmallNote.In(ManagerColor.Of(message.Sender))),
                new Paragraph(message.Message.ReplaceLineEndings(" "), Letter.SmallNote.In(Palette.Text)) { Grow = 1, Lines = 1 },
            ];
        }

        public LeagueMessage Message { get; }
    }
}
