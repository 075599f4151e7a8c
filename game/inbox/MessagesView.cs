namespace Vantrel.Game;

/// <summary>Shows the assistant and one of her messages.</summary>
public sealed class MessagesView : LoadedPopup
{
    public readonly IconButton PreviousButton = new(Icon.ChevronLeft);
    public readonly IconButton NextButton = new(Icon.ChevronRight);

    /// <summary>
    /// Both buttons mark the message as read. The second one also opens the page that the message is about.
    /// </summary>
    public readonly Button UnderstoodButton = new("Got it", ButtonKind.Secondary)
    {
        Grow = 1,
        Height = Space.MainButton,
    };
    public readonly Button OpenPageButton = new("Show me")
    {
        Grow = 1,
        Icon = Icon.ArrowRight,
        Height = Space.MainButton,
    };

    /// <summary>
    /// Opens the chats, in case the manager is looking for messages from other managers. Only visible if there are no
    /// messages.
    /// </summary>
    public readonly Button ChatsButton = new("Go to chats", ButtonKind.Secondary)
    {
        Icon = Icon.Forum,
        Height = Space.MainButton,
    };

    public bool CanChat { get; set; }

    readonly AssistantMessage message = new("", Mood.Normal);
    readonly Label position = new("", TextStyles.Note) { Align = .5f, Grow = 1 };
    Row navigation = null!;
    Row buttons = null!;

    public MessagesView()
        : base("Messages") => FitsContents = true;

    public override bool ReturnsWithPage => true;

    protected override Node BuildContents()
    {
        navigation = new() { Children = [PreviousButton, position, NextButton] };
        buttons = new() { Gap = Space.Medium, Children = [UnderstoodButton, OpenPageButton] };
        return new Column { Gap = Space.Large, Children = [message, navigation, buttons, ChatsButton] };
    }

    public void Show(IReadOnlyList<Notification> messages, int currentIndex)
    {
        bool hasMessages = messages.Count > 0;
        navigation.Active = messages.Count > 1;
        buttons.Active = hasMessages;
        ChatsButton.Active = !hasMessages && CanChat;
        if (!hasMessages)
        {
            message.Text = "No messages! I'll let you know when something happens.";
            return;
        }
        position.Text = $"{currentIndex + 1} of {messages.Count}";
        PreviousButton.Enabled = currentIndex > 0;
        NextButton.Enabled = currentIndex < messages.Count - 1;
        ShowMessage(messages[currentIndex]);
    }

    void ShowMessage(Notification notification)
    {
        message.Text = notification.Message;
        string label = notification.PageButtonLabel;
        bool hasLink = notification.PageName != "" || notification.BrowserLink != "";
        OpenPageButton.Active = hasLink && label != UnderstoodButton.Text;
        OpenPageButton.Text = label != "" ? label : "Show me";
    }
}
