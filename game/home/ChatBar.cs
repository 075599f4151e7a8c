namespace Vantrel.Game;

/// <summary>Shows messages from the global chat, two at a time.</summary>
public sealed class ChatBar : PressableArea
{
    public const float BarHeight = 52;

    const float LineHeight = 22;
    const float RiseSeconds = .8f;
    const float ScrollSeconds = .2f;

    readonly Column lines = new() { Anchor = new(0, 1) };
    readonly Node window;
    readonly Panel panel;

    public ChatBar()
    {
        Clips = true;
        Height = BarHeight;
        window = new Node
        {
            Grow = 1,
            Height = 2 * LineHeight,
            Clips = true,
            Children = [lines],
        };
        var contents = new Row { Gap = Space.Medium, Children = [new IconView(Icon.Forum, Palette.Cyan, 30), window] };
        panel = new()
        {
            Tone = Tone.Well,
            Corner = Space.SmallCorner,
            Height = BarHeight,
            Justify = .5f,
            Padding = new Inset(Space.Medium, 0),
            // below the visible area until there are messages
            Offset = new(0, 2 * BarHeight),
            Children = [contents],
        };
        Add(panel);
    }

    public bool IsEmpty => lines.Children.Count == 0;

    /// <summary>Slides the bar into view. It stays hidden until there are messages to show.</summary>
    public void AnimateIn() => panel.MoveTo(default, RiseSeconds);

    /// <summary>Removes messages that may no longer be shown, for example because they have been deleted.</summary>
    public void Remove(Predicate<ChatEntry> isGone)
    {
        var messageLines = lines.Children.Cast<MessageLine>().ToList();
        foreach (var line in messageLines.Where(line => isGone(line.Message)))
            line.Destroy();
    }

    /// <summary>Scrolls to the next two messages, and removes the previous ones after the animation.</summary>
    public void ShowNext(ChatEntry first, ChatEntry second)
    {
        var previousLines = lines.Children.ToList();
        lines.Add(new MessageLine(first));
        lines.Add(new MessageLine(second));
        if (previousLines.Count == 0)
            return;
        lines.Offset = new(0, 2 * LineHeight);
        lines.MoveTo(default, ScrollSeconds).Then(() => previousLines.ForEach(line => line.Destroy()));
    }

    sealed class MessageLine : Row
    {
        public MessageLine(ChatEntry message)
        {
            Message = message;
            Height = LineHeight;
            Gap = Space.Tiny;
            var senderStyle = TextStyles.SmallNote.WithColor(ManagerColor.Of(message.Sender));
            var text = new Paragraph(
                message.Message.ReplaceLineEndings(" "),
                TextStyles.SmallNote.WithColor(Palette.Text)
            )
            {
                Grow = 1,
                MaxLines = 1,
            };
            Children = [new Label(message.Sender.UserName + ":", senderStyle), text];
        }

        public ChatEntry Message { get; }
    }
}
