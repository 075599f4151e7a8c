namespace Vantrel.Server;

/// <summary>
/// Lets managers ask friends how to reach them outside the game, if the friend allows such questions. The question is a
/// message in their conversation, and a task on the friend's home page until it has been read. The friend decides how
/// to reply.
/// </summary>
sealed class ContactQuestions(World world)
{
    const string OnFacebook = "What's your name on Facebook?";
    const string OnWhatsapp = "Could you tell me your WhatsApp number?";

    public bool CanAsk(Manager manager, Manager friend, bool onWhatsapp)
    {
        var preferences = friend.Profile.Preferences;
        int preference = onWhatsapp ? preferences.AllowWhatsappIdRequest : preferences.AllowFacebookIdRequest;
        bool isAllowed = preference == 1;
        return isAllowed && world.Friendships.AreFriends(manager, friend);
    }

    /// <summary>Asks a friend in their chat for their WhatsApp number or their name on Facebook.</summary>
    public void Ask(Manager manager, Manager friend, bool onWhatsapp)
    {
        if (!CanAsk(manager, friend, onWhatsapp))
            throw new Refusal($"{friend.Name} doesn't want to be asked.");
        string question = onWhatsapp ? OnWhatsapp : OnFacebook;
        int box = world.Chats.GetOrCreateConversation(manager, friend).ChatBox;
        var latest = world.Chats.MessagesIn(box).FirstOrDefault();
        if (latest != null && latest.Text == question && latest.ManagerId == manager.Id)
            throw new Refusal($"{friend.Name} hasn't answered yet.");
        world.Chats.Write(box, manager, question);
    }

    /// <summary>
    /// Returns a task for another manager's unread question about contact details, or null if there is none.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        foreach (var conversation in world.Chats.ConversationsOf(manager))
        {
            int box = conversation.ChatBox;
            var question = world.Chats.MessagesFor(manager, box).FirstOrDefault();
            if (question is not { Text: OnFacebook or OnWhatsapp })
                continue;
            var asker = world.Managers[question.ManagerId];
            bool onWhatsapp = question.Text == OnWhatsapp;
            if (CanAsk(asker, manager, onWhatsapp) && world.ChatNews.HasUnread(manager, box))
                return CreateTask(manager, asker, box, onWhatsapp);
        }
        return null;
    }

    static DashboardTask CreateTask(Manager manager, Manager asker, int box, bool onWhatsapp)
    {
        string number = $"{manager.Contact.Code} {manager.Contact.Number}".Trim();
        return new()
        {
            Type = "CONTACT_QUESTION",
            Title = $"{asker.Name} is asking for your {(onWhatsapp ? "WhatsApp number" : "name on Facebook")}",
            IconPath = "LevelUp/forum",
            PageName = "chat_redirect",
            SuggestedMessage = onWhatsapp ? $"My number is {number}" : "On Facebook I'm ",
            PageArguments = PageArguments.Of(("chat_box_id", box), ("title", asker.Name)),
        };
    }
}

sealed partial class World
{
    public ContactQuestions ContactQuestions => field ??= Component<ContactQuestions>();
}
