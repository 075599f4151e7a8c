/*
 * Previews the league's chat as up to three rows, each with the sender's face, name and text.
 * Every call to Show rebuilds the rows from the list it gets, and an empty list hides the panel.
 */
namespace Vantrel.Game;

/// <summary>Shows the latest messages in the league's chat. Pressing them opens the chat.</summary>
public sealed class LeagueChatPanel : PressableArea
{
    const int MaxMessages = 3;

    readonly Column messages = new() { Gap = Space.Small };

    public LeagueChatPanel()
    {
        Corner = Space.Corner;
        var title = new Label("League chat", TextStyles.Heading) { Grow = 1 };
        var arrow = new IconView(Icon.ChevronRight, Palette.Muted, 34);
        Add(new Panel { Children = [new Row { Children = [title, arrow] }, messages] });
    }

    public void Show(List<ChatEntry> latestMessages)
    {
        Active = latestMessages.Count > 0;
        // Show runs again on each load of the page, so without this the new rows would pile up
        // below the old ones.
        messages.DestroyChildren();
        // Takes from the front of the list and keeps its order, so with five entries the last two
        // are left out.
        foreach (var message in latestMessages.Take(MaxMessages))
            messages.Add(CreateLine(message));
    }

    static Row CreateLine(ChatEntry message)
    {
        var face = new ManagerFace(message.Sender.ProfilePictureUrl, 56);
        var sender = new Label(message.Sender.UserName, TextStyles.SmallNote);
        var text = new Paragraph(message.Message, TextStyles.Body) { MaxLines = 2 };
        return new() { Gap = Space.Medium, Children = [face, new Column { Grow = 1, Children = [sender, text] }] };
    }
}
