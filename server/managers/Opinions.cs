namespace Vantrel.Server;

/// <summary>
/// Asks managers how they like the game, and tells the server's operator. Managers are only asked after a success, and
/// not too often.
/// </summary>
sealed class Opinions(World world) : ICommandSource
{
    const int FirstLevel = 5;
    const int LevelsBetween = 5;
    const int MaxStars = 5;

    /// <summary>
    /// A manager is asked again <see cref="DaysAfterDelay"/> days after postponing a rating, and
    /// <see cref="DaysAfterRating"/> days after giving one.
    /// </summary>
    const int DaysAfterDelay = 7;
    const int DaysAfterRating = 90;

    bool CanAsk(Manager manager) =>
        world.Options.HasOperator
        && Reputations.LevelOf(manager) >= FirstLevel
        && manager.Opinion.AskAt <= world.Clock.Unix;

    /// <summary>
    /// Asks for a rating after a success, unless the manager is offline: they will have other things in mind when they
    /// come back.
    /// </summary>
    public void Ask(Manager manager)
    {
        if (!world.IsActive(manager) || !CanAsk(manager))
            return;
        Postpone(manager, DaysAfterDelay);
        world.Popups.Add(manager, PopupKind.RatingRequest, text: "How do you like the game?");
    }

    /// <summary>Whether to ask a manager for a rating after celebrating a new level.</summary>
    public bool ShouldAskAt(Manager manager, int level) => level % LevelsBetween == 0 && CanAsk(manager);

    /// <param name="answer">The <see cref="RatingAnswer"/> that the manager gave when asked for a rating after reaching
    /// a new level.</param>
    public void Answer(Manager manager, int answer)
    {
        if (answer == RatingAnswer.Never)
            world.Managers.Edit(manager).Opinion.AskAt = long.MaxValue;
        else
            Postpone(manager, DaysAfterDelay);
    }

    /// <param name="isLater">Whether the manager likes the game, but has no time to give stars now.</param>
    public void Record(Manager manager, int stars, bool isLater)
    {
        Postpone(manager, isLater ? DaysAfterDelay : DaysAfterRating);
        if (isLater)
            return;
        manager.Opinion.Stars = Math.Clamp(stars, 1, MaxStars);
        world.Options.Log(
            $"{manager.Name} has given the game {Quantity.Of(manager.Opinion.Stars, "star")}: type \"ratings\" to see all ratings."
        );
    }

    void Postpone(Manager manager, int days) =>
        world.Managers.Edit(manager).Opinion.AskAt = world.Clock.Unix + days * WorldClock.Day;

    /// <summary>
    /// Whether to ask a manager if an answer in the game manual has helped: only once, and only if the server has an
    /// operator who reads the result.
    /// </summary>
    public bool ShouldAskAbout(Manager manager, string question) =>
        world.Options.HasOperator
        && !manager.Opinion.Clear.Contains(question)
        && !manager.Opinion.Unclear.Contains(question);

    public void Record(Manager manager, string question, bool hasHelped)
    {
        if (!ShouldAskAbout(manager, question))
            return;
        var opinion = world.Managers.Edit(manager).Opinion;
        var questions = hasHelped ? opinion.Clear : opinion.Unclear;
        questions.Add(question);
    }

    public IEnumerable<OperatorCommand> Commands =>
        [
            new("ratings", "how managers rate the game, from one to five stars", _ => ListRatings()),
            new("manual", "which answers in the game manual didn't help", _ => ListUnclearAnswers()),
        ];

    string ListUnclearAnswers()
    {
        var clearCounts = world
            .Managers.SelectMany(manager => manager.Opinion.Clear)
            .CountBy(question => question)
            .ToDictionary();
        var unclearCounts = world
            .Managers.SelectMany(manager => manager.Opinion.Unclear)
            .CountBy(question => question)
            .OrderByDescending(count => count.Value);
        var lines = new List<string>();
        foreach (var (question, unclear) in unclearCounts)
        {
            int total = unclear + clearCounts.GetValueOrDefault(question);
            lines.Add($"{unclear} of {total}  {question}");
        }
        return lines.Count == 0 ? "No answer has been marked as unhelpful." : string.Join(Environment.NewLine, lines);
    }

    string ListRatings()
    {
        var managers = world
            .Managers.Where(manager => manager.Opinion.Stars > 0)
            .OrderBy(manager => manager.Opinion.Stars)
            .ToList();
        if (managers.Count == 0)
            return "Nobody has rated the game yet.";
        var lines = managers.ConvertAll(manager => Operator.ToSingleLine($"{manager.Opinion.Stars}  {manager.Name}"));
        double average = managers.Average(manager => manager.Opinion.Stars);
        lines.Add($"{average:0.0} stars from {Quantity.Of(managers.Count, "manager")}");
        return string.Join(Environment.NewLine, lines);
    }
}

/// <summary>A manager's opinion of the game.</summary>
sealed class OpinionBook : IManagerData
{
    /// <summary>
    /// The stars that the manager has given the game, from 1 to 5, or 0 if they haven't rated it yet.
    /// </summary>
    public int Stars;

    /// <summary>
    /// The questions in the game manual whose answers the manager has rated as helpful, and those rated as unhelpful.
    /// </summary>
    public List<string> Clear = [];
    public List<string> Unclear = [];

    /// <summary>The real Unix time before which the manager isn't asked again.</summary>
    public long AskAt;

    /// <summary>Opinions don't move with the club, as the new server has another operator.</summary>
    public IManagerData Import(ImportContext context) => new OpinionBook();
}

sealed partial class Manager
{
    public OpinionBook Opinion = new();
}

sealed partial class World
{
    public Opinions Opinions => field ??= Component<Opinions>();
}
