namespace Vantrel.Server;

/// <summary>Conversations. Each is a box of messages with a number.</summary>
sealed class Chats(World world)
{
    const int KeptOfABox = 300, LongestMessage = 1000;

    /// <summary>The latest first.</summary>
    public List<ChatMessage> Of(int box) => [.. world.ChatMessages.Where(message => message.Box == box).Reverse()];

    /// <summary>Makes sure that the manager takes part in a conversation.</summary>
    public void Enter(Manager manager, int box)
    {
        if (box != GlobalChatResponse.global_chat_box_id && !world.SupportDesk.Of(manager).Exists(question => question.ChatBox == box))
            throw new Refusal("You don't take part in this conversation.");
    }

    /// <param name="writer">Null when the server itself has something to say.</param>
    public void Write(int box, Manager? writer, string text)
    {
        if (string.IsNullOrWhiteSpace(text)) throw new Refusal("Please write something first!");
        if (text.Length > LongestMessage) throw new Refusal($"Please use at most {LongestMessage} characters.");
        world.ChatMessages.Add(new() { Box = box, ManagerId = writer?.id ?? 0, Text = text, At = world.Clock.Unix });
        if (Of(box) is { Count: > KeptOfABox } all) world.ChatMessages.Remove(all[^1]);
    }
}

sealed class ChatMessage : Entity
{
    public int Box;

    /// <summary>0 when the server has written it.</summary>
    public int ManagerId;
    public string Text = "";

    /// <summary>The real Unix time.</summary>
    public long At;
}
