/*
 * Stores each question a manager asks and opens a chat for it, holding the question's text
 * followed by an automatic answer. Asking checks the limits first, then makes room by deleting an
 * old resolved question along with its messages, and only then stores the new one. A question and
 * its chat are linked only by a number computed from the question's id.
 */
namespace Vantrel.Server;

/// <summary>Keeps what managers ask whoever runs the server. It answers by itself that nobody else reads along.</summary>
sealed class SupportDesk(World world)
{
    const int MostOpen = 5, KeptOfAManager = 30, LongestCategory = 30;

    /// <summary>The sections of the manual that help, by the kinds of questions.</summary>
    static readonly Dictionary<string, int> sections = new() { ["F5"] = 7, ["League"] = 1, ["Finance"] = 6, ["Quests"] = 12 };

    /// <summary>The latest first.</summary>
    public List<SupportQuestion> Of(Manager manager) => [.. world.SupportQuestions.Where(question => question.ManagerId == manager.id).Reverse()];

    public void Ask(Manager manager, string category, string text)
    {
        var asked = Of(manager);
        if (category is "" or { Length: > LongestCategory }) throw new Refusal("Select Issue Type");
        if (string.IsNullOrWhiteSpace(text)) throw new Refusal("Enter Issue");
        if (asked.Count(question => !question.IsResolved) == MostOpen)
            throw new Refusal($"{MostOpen} of your questions are open already. Please resolve one first!");

        // The list runs from latest to earliest, so Last picks the oldest resolved question. One
        // must exist: fewer than 5 of the 30 are open here.
        if (asked.Count == KeptOfAManager) Forget(asked.Last(question => question.IsResolved));
        var question = world.SupportQuestions.Add(new() { ManagerId = manager.id, Category = category, Text = text });
        world.Chats.Write(question.ChatBox, manager, text);
        world.Chats.Write(question.ChatBox, writer: null, AnswerTo(category));
    }

    /// <summary>
    /// Searches only the manager's own questions, so another manager's id is refused just like an
    /// unknown one.
    /// </summary>
    public void Resolve(Manager manager, int id) =>
        world.SupportQuestions.Change(Of(manager).Find(question => question.id == id) ?? throw new Refusal("There is no such question."))
            .IsResolved = true;

    void Forget(SupportQuestion question)
    {
        foreach (var message in world.Chats.Of(question.ChatBox)) world.ChatMessages.Remove(message);
        world.SupportQuestions.Remove(question);
    }

    static string AnswerTo(string category)
    {
        const string answer = "This is an automatic answer. There is no support team here, but your question is kept for whoever runs this server.";
        // A category without an entry looks up section 0, and the general answer is used if no
        // section matches. "League" looks up section 1.
        return GameManual.Sections.FirstOrDefault(section => section.Id == sections.GetValueOrDefault(category)) is { } section
            ? $"{answer} Until then, \"{section.Name}\" in the game manual may help."
            : $"{answer} Until then, the game manual may help.";
    }
}

sealed class SupportQuestion : Entity
{
    /// <summary>
    /// Question 7 gets chat box 1000007.
    /// </summary>
    const int FirstChatBox = 1_000_000;

    public int ManagerId;
    public string Category = "", Text = "";
    public bool IsResolved;

    /// <summary>The conversation about it.</summary>
    public int ChatBox => FirstChatBox + id;
}
