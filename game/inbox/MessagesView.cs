namespace Vantrel.Game;

/// <summary>Shows the assistant and one of her messages.</summary>
public sealed class MessagesView : LoadedPopup
{
    public readonly IconButton Previous = new(Icon.ChevronLeft), Next = new(Icon.ChevronRight);

    /// <summary>Both buttons mark the message as read. The second one also opens the page that the message is about.</summary>
    public readonly Button
        Understood = new("Got it", ButtonKind.Secondary) { Grow = 1, Height = Space.MainButton },
        Follow = new("Show me") { Grow = 1, Icon = Icon.ArrowRight, Height = Space.MainButton };

    /// <summary>Leads to the chats, for a manager who looks here for messages from other managers. Only visible if there are no messages.</summary>
    public readonly Button Chats = new("What others write", ButtonKind.Secondary) { Icon = Icon.Forum, Height = Space.MainButton };

    public bool CanChat { get; set; }

    readonly Message message = new("", Mood.Normal);
    readonly Label place = new("", Letter.Note) { Align = .5f, Grow = 1 };
    Row turning = null!, answers = null!;

    public MessagesView() : base("Messages") => Low = true;

    public override bool ComesBack => true;

    protected override Node BuildContents()
    {
        turning = new() { Children = [Previous, place, Next] };
        answers = new() { Gap = Space.Medium, Children = [Understood, Follow] };
        return new Column { Gap = Space.Large, Children = [message, turning, answers, Chats] };
    }

    public void Show(IReadOnlyList<VantrelNotification> messages, int current)
    {
        bool any = messages.Count > 0;
        (turning.Active, answers.Active, Chats.Active) = (messages.Count > 1, any, !any && CanChat);
        message.Text = any ? messages[current].Message : "No messages! I'll tell you when something happens.";
        if (!any) return;
        place.Text = $"{current + 1} of {messages.Count}";
        (Previous.Enabled, Next.Enabled) = (current > 0, current < messages.Count - 1);
        var shown = messages[current];
        Follow.Active = shown.ActionableButtonLabel != Understood.Text && (shown.PrefabPath != "" || shown.BrowserLink != "");
        Follow.Text = shown.ActionableButtonLabel is not "" and var label ? label : "Show me";
    }
}
