using System.Globalization;

namespace Vantrel.Server;

/// <summary>
/// Checks what managers write for others to read. The server's operator decides whether reported texts stay. Until
/// then, those that several managers have reported are hidden.
/// </summary>
sealed class PublicTexts(World world) : ICommandSource
{
    /// <summary>
    /// The answer to a manager who has reported something. There may be no operator who reads the report, because the
    /// server can run inside the game.
    /// </summary>
    public const string ReportedMessage = "Thank you for reporting this!";

    const int MaxLines = 20;

    /// <summary>
    /// Text is hidden when this many managers have reported it. Only reports from managers who have reached
    /// <see cref="MinReporterLevel"/> count.
    /// </summary>
    const int ReportsThatHide = 3;
    const int MinReporterLevel = 4;

    List<IPublicPlace> Places => field ??= world.ComponentsOf<IPublicPlace>();

    /// <summary>The texts that managers have reported, and on which the operator hasn't decided yet.</summary>
    IEnumerable<(IPublicPlace Place, PublicText Text)> ReportedTexts =>
        from place in Places
        from text in place.Texts
        where text.ReportedBy.Count > 0 && !text.IsKept
        select (place, text);

    public IEnumerable<OperatorCommand> Commands =>
        [
            new("reports", "what managers have reported, with numbers", _ => ListReports()),
            new("remove NUMBER", "removes what was reported", number => Decide(number, Remove)),
            new("keep NUMBER", "keeps what was reported, which can't be reported again", number =>
                Decide(number, (place, text) => place.Keep(text))
            ),
            new("silence NAME HOURS", "lets a manager read, but not write; 0 HOURS ends that", Silence),
        ];

    /// <exception cref="Refusal">The manager has been silenced for now.</exception>
    public void EnsureNotSilenced(Manager writer)
    {
        long silence = writer.SilentUntil - world.Clock.Unix;
        if (silence > 0)
            throw new Refusal(
                "Whoever runs this server has silenced you. You can write again in "
                    + $"{Quantity.OfTime(silence + WorldClock.Hour - 1)}."
            );
    }

    /// <exception cref="Refusal">The text isn't allowed, or the manager has been silenced for now.</exception>
    public void Check(Manager writer, string text)
    {
        EnsureNotSilenced(writer);
        if (text.Any(letter => char.IsControl(letter) && letter is not ('\n' or '\r' or '\t')))
            throw new Refusal("Plain text only, please.");
        if (text.Trim() != "" && !text.Any(IsVisible))
            throw new Refusal("Please write something first!");
        if (text.Count(letter => letter == '\n') > MaxLines)
            throw new Refusal($"Please use at most {MaxLines} lines.");
        if (AbusiveWords.ContainedIn(text))
            throw new Refusal(AbusiveWords.Warning);
    }

    /// <summary>
    /// Trims and checks an optional text. Managers who have been silenced can still leave it empty, or keep the text
    /// that the client proposes.
    /// </summary>
    /// <param name="proposed">The text that the client proposes.</param>
    public string CheckOptional(Manager writer, string text, string proposed)
    {
        text = text.Trim();
        if (text != "" && text != proposed)
            Check(writer, text);
        return text;
    }

    /// <summary>Puts a name or a title on one line, with single spaces.</summary>
    public static string ToSingleLine(string text) =>
        string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    /// <exception cref="Refusal">The name is offensive.</exception>
    public static void CheckName(string name, string status = ResponseStatus.Error)
    {
        if (AbusiveWords.ContainedIn(name))
            throw new Refusal("Please choose a name that won't offend anybody.", status);
    }

    /// <exception cref="Refusal">The text is too long.</exception>
    public static void CheckLength(string text, int longest)
    {
        if (text.Length > longest)
            throw new Refusal($"Please use at most {longest} characters.");
    }

    /// <summary>Whether a character is visible. Text without any visible ones would look empty.</summary>
    public static bool IsVisible(char letter) =>
        !char.IsWhiteSpace(letter) && char.GetUnicodeCategory(letter) != UnicodeCategory.Format;

    /// <summary>Returns the real seconds until a manager can write again, or 0 if they can write now.</summary>
    /// <param name="written">What the manager has written so far, latest last.</param>
    /// <param name="pace">How much the manager can write within a number of seconds.</param>
    public long WaitAfter<T>(List<T> written, (int Texts, int Seconds) pace)
        where T : PublicText
    {
        if (written.Count < pace.Texts)
            return 0;
        long wait = written[^pace.Texts].At + pace.Seconds - world.Clock.Unix;
        // a wait longer than the period can only mean that the clock was wrong when the text was written
        return wait > pace.Seconds ? 0 : Math.Max(0, wait);
    }

    /// <param name="text">The caller must have called <c>Edit</c> for it.</param>
    public void Report(Manager reader, PublicText text)
    {
        if (text.ManagerId == reader.Id || text.IsFromServer)
            throw new Refusal("This can't be reported.");
        if (text.IsKept)
            throw new Refusal("Whoever runs this server has already looked at it, and it stays.");
        if (text.ReportedBy.Contains(reader.Id))
            return;
        text.ReportedBy.Add(reader.Id);
        world.Options.Log($"{reader.Name} has reported something: type \"reports\" to read it.");
    }

    /// <summary>
    /// Whether text is hidden from everybody, because several managers have reported it, and the operator hasn't
    /// decided yet. On a server with a single human manager, one report is enough.
    /// </summary>
    public bool IsHidden(PublicText text)
    {
        if (text.ReportedBy.Count == 0 || text.IsKept)
            return false;
        return text.ReportedBy.Count(CanReporterHide) >= ReportsThatHide
            || world.Managers.Count(manager => !manager.IsComputer) == 1;
    }

    bool CanReporterHide(int managerId) =>
        world.Managers.Find(managerId) is { } manager && Reputations.LevelOf(manager) >= MinReporterLevel;

    string ListReports()
    {
        var lines = ReportedTexts.Select(report => DescribeReport(report.Place, report.Text)).ToList();
        return lines.Count == 0 ? "There are no open reports." : string.Join(Environment.NewLine, lines);
    }

    string DescribeReport(IPublicPlace place, PublicText text)
    {
        var writer = world.Managers[text.ManagerId];
        return $"{place.Number(text)}  {writer.Name}, {place.NameOf(text)}: {Operator.ToSingleLine(text.Text)}  "
            + $"(reported by {Quantity.Of(text.ReportedBy.Count, "manager")})";
    }

    string Decide(string number, Action<IPublicPlace, PublicText> decision)
    {
        var (place, text) = ReportedTexts.FirstOrDefault(report => report.Place.Number(report.Text) == number);
        if (place == null)
            return "Nothing with this number has been reported.";
        decision(place, text);
        return "Done.";
    }

    void Remove(IPublicPlace place, PublicText text)
    {
        world.Notices.Add(
            world.Managers[text.ManagerId],
            $"Whoever runs this server has removed something you wrote {place.NameOf(text)}."
        );
        place.Remove(text);
    }

    /// <param name="arguments">The manager's name and a number of hours, such as "Ann Lee 24".</param>
    string? Silence(string arguments)
    {
        int endOfName = arguments.LastIndexOf(' ');
        if (endOfName < 0 || !int.TryParse(arguments[endOfName..], out int hours))
            return null;
        if (hours is < 0 or > 100_000)
            return null;
        if (world.FindHumanManager(arguments[..endOfName].Trim()) is not { } manager)
            return "Nobody here has that name.";
        Silence(manager, hours);
        return $"{manager.Name} has been told.";
    }

    /// <param name="hours">How long the manager can't write to others, or 0 to let them write again.</param>
    void Silence(Manager manager, int hours)
    {
        bool isEnd = hours == 0;
        world.Managers.Edit(manager).SilentUntil = isEnd ? 0 : world.Clock.Unix + hours * WorldClock.Hour;
        string message = isEnd
            ? "You can write to others again."
            : $"Whoever runs this server has silenced you for {Quantity.Of(hours, "hour")}. You can read, but not write.";
        world.Notices.Add(manager, message);
    }
}

/// <summary>Something that a manager has written for others, such as a chat message.</summary>
abstract class PublicText : Entity
{
    /// <summary>0 if the server itself wrote the text.</summary>
    public int ManagerId;
    public string Text = "";

    public bool IsFromServer => ManagerId == 0;

    /// <summary>When the text was written, in real Unix time.</summary>
    public long At;

    /// <summary>The IDs of the managers who have reported the text.</summary>
    public List<int> ReportedBy = [];

    /// <summary>Whether the server's operator has decided to keep the text. It can't be reported again.</summary>
    public bool IsKept;
}

/// <summary>
/// A place where managers write for others, such as the chats. Implementations are found automatically.
/// </summary>
interface IPublicPlace
{
    IEnumerable<PublicText> Texts { get; }

    /// <summary>
    /// Returns the number by which the server's operator refers to a text. It must be unique across all public places.
    /// </summary>
    string Number(PublicText text);

    /// <summary>Returns a phrase for the place where a text was written, such as "in the global chat".</summary>
    string NameOf(PublicText text);

    void Remove(PublicText text);

    /// <summary>Makes hidden text visible to everybody again.</summary>
    void Keep(PublicText text);
}

sealed partial class Manager
{
    /// <summary>When the manager may write to others again, in real Unix time.</summary>
    public long SilentUntil;
}

sealed partial class World
{
    public PublicTexts PublicTexts => field ??= Component<PublicTexts>();
}
