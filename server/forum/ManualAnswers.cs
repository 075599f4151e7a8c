using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>Finds the entry of the game manual that answers a question typed by a manager.</summary>
static partial class ManualAnswers
{
    /// <summary>
    /// How well an entry must match: the share of the words in its question that the manager has used, and the share of
    /// the manager's words that the entry contains. Rare words count more than common ones.
    /// </summary>
    const double EnoughOfQuestion = .5;
    const double EnoughOfWords = .4;

    /// <summary>
    /// Replaces <see cref="EnoughOfQuestion"/> for entries of the section that the manager has asked about.
    /// </summary>
    const double EnoughInSection = .4;

    static readonly HashSet<string> common =
    [
        .. """
            a about after again all also am an and another any are as at be because been before but by can could did do does don for from get good got had
            has have he her him hi i if in into is it just like make me more most much my need new no not now of old on one only or other our out over please
            she should so some somebody someone than that the their them then there these they this to too up use very want was we were will with work would
            you your game vantrel help hello everybody anybody manager
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(Stem),
    ];

    /// <summary>
    /// Question words. They distinguish questions about the same subject, but mean little on their own.
    /// </summary>
    static readonly HashSet<string> questionWords = WordsOf("find how see what when where which who whom why");

    static readonly List<(
        ManualSection Section,
        string Question,
        string Answer,
        HashSet<string> Asked,
        HashSet<string> All
    )> entries =
    [
        .. from section in GameManual.Sections
        from entry in section.Questions
        select (
            section,
            entry.Question,
            entry.Answer,
            AskedBy(entry.Question, section),
            WordsOf($"{section.Name} {entry.Question} {entry.Answer}")
        ),
    ];

    /// <summary>The number of entries that contain each word.</summary>
    static readonly Dictionary<string, int> uses = entries
        .SelectMany(entry => entry.All)
        .CountBy(word => word)
        .ToDictionary();

    /// <summary>The entry that answers a question; null if none comes close.</summary>
    /// <param name="about">The ID of the manual's section that the question is about, or 0 if unknown. Without it, "How
    /// do I join?" could match several sections.</param>
    public static (string Section, string Question, string Answer)? Find(string text, int about = 0)
    {
        var words = WordsOf(text);
        var best = entries
            .Where(AreAbout)
            .OrderByDescending(entry => entry.Section.Id == about)
            .ThenByDescending(entry => Shared(entry.All) + Shared(entry.Asked))
            .FirstOrDefault(entry =>
                WeightOf(entry.All.Intersect(words).Except(questionWords))
                >= EnoughOfWords * WeightOf(words.Except(questionWords))
            );
        return best.Section == null ? null : (best.Section.Name, best.Question, best.Answer);

        double Shared(HashSet<string> others) => WeightOf(others.Intersect(words));

        bool AreAbout((ManualSection Section, string, string, HashSet<string> Asked, HashSet<string>) entry)
        {
            double enough = entry.Section.Id == about ? EnoughInSection : EnoughOfQuestion;
            return entry.Asked.Except(questionWords).Any(words.Contains)
                && Shared(entry.Asked) >= enough * WeightOf(entry.Asked);
        }
    }

    /// <summary>
    /// The words of a question. If they are all question words, as in "Where do I find it?", the name of the section is
    /// added.
    /// </summary>
    static HashSet<string> AskedBy(string question, ManualSection section) =>
        WordsOf(question) is var words && words.IsSubsetOf(questionWords)
            ? WordsOf($"{question} {section.Name}")
            : words;

    static double WeightOf(IEnumerable<string> words) =>
        words.Sum(word => Math.Log((entries.Count + 1.0) / uses.GetValueOrDefault(word, 1)));

    /// <summary>
    /// Returns the words of the given text without their endings, so that "selling players" matches "sell a player".
    /// </summary>
    static HashSet<string> WordsOf(string text) =>
        [
            .. Word()
                .Matches(text.ToLowerInvariant())
                .Select(word => Stem(word.Value))
                .Where(word => word.Length > 1 && !common.Contains(word)),
        ];

    static string Stem(string word) => Ending().Replace(word, "");

    [GeneratedRegex("[a-z0-9]+")]
    private static partial Regex Word();

    [GeneratedRegex("(?<=..)(ing|ies|es|ed|s|y|e)$")]
    private static partial Regex Ending();
}
