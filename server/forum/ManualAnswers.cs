using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>Finds the entry of the game manual that answers a question typed by a manager.</summary>
static partial class ManualAnswers
{
    /// <summary>
    /// How well an entry must match: the share of the words in its question that the manager has used, and the share of
    /// the manager's words that the entry contains. Rare words count more than common ones.
    /// </summary>
    const double MinShareOfQuestion = .5;
    const double MinShareOfText = .4;

    /// <summary>
    /// Replaces <see cref="MinShareOfQuestion"/> for entries of the section that the manager has asked about.
    /// </summary>
    const double MinShareInSection = .4;

    static readonly HashSet<string> commonWords =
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

    static readonly List<ManualEntry> entries =
    [
        .. from section in GameManual.Sections
        from entry in section.Questions
        select new ManualEntry(
            section,
            entry.Question,
            entry.Answer,
            WordsInQuestion(entry.Question, section),
            WordsOf($"{section.Name} {entry.Question} {entry.Answer}")
        ),
    ];

    /// <summary>The number of entries that contain each word.</summary>
    static readonly Dictionary<string, int> entryCounts = entries
        .SelectMany(entry => entry.AllWords)
        .CountBy(word => word)
        .ToDictionary();

    /// <summary>The entry that answers a question; null if none comes close.</summary>
    /// <param name="sectionId">The ID of the manual's section that the question is about, or 0 if unknown. Without it,
    /// "How do I join?" could match several sections.</param>
    public static ManualEntry? Find(string text, int sectionId = 0)
    {
        var words = WordsOf(text);
        double minWeight = MinShareOfText * WeightOf(words.Except(questionWords));
        var candidates = entries
            .Where(entry => HasSimilarQuestion(entry, words, sectionId))
            .Where(entry => WeightOf(entry.AllWords.Intersect(words).Except(questionWords)) >= minWeight);
        return candidates
            .OrderByDescending(entry => entry.Section.Id == sectionId)
            .ThenByDescending(entry => SimilarityOf(entry, words))
            .FirstOrDefault();
    }

    /// <summary>Returns how similar an entry is to a text. Words in the entry's question count twice.</summary>
    static double SimilarityOf(ManualEntry entry, HashSet<string> words) =>
        WeightOf(entry.AllWords.Intersect(words)) + WeightOf(entry.WordsInQuestion.Intersect(words));

    static bool HasSimilarQuestion(ManualEntry entry, HashSet<string> words, int sectionId)
    {
        bool sharesSubject = entry.WordsInQuestion.Except(questionWords).Any(words.Contains);
        if (!sharesSubject)
            return false;
        double minShare = entry.Section.Id == sectionId ? MinShareInSection : MinShareOfQuestion;
        return WeightOf(entry.WordsInQuestion.Intersect(words)) >= minShare * WeightOf(entry.WordsInQuestion);
    }

    /// <summary>
    /// The words of a question. If they are all question words, as in "Where do I find it?", the name of the section is
    /// added.
    /// </summary>
    static HashSet<string> WordsInQuestion(string question, ManualSection section)
    {
        var words = WordsOf(question);
        return words.IsSubsetOf(questionWords) ? WordsOf($"{question} {section.Name}") : words;
    }

    /// <summary>Returns how much words tell about the subject of a text. Rare words weigh more.</summary>
    static double WeightOf(IEnumerable<string> words) =>
        words.Sum(word => Math.Log((entries.Count + 1.0) / entryCounts.GetValueOrDefault(word, 1)));

    /// <summary>
    /// Returns the words of the given text without their endings, so that "selling players" matches "sell a player".
    /// </summary>
    static HashSet<string> WordsOf(string text) =>
        [
            .. Word()
                .Matches(text.ToLowerInvariant())
                .Select(word => Stem(word.Value))
                .Where(word => word.Length > 1 && !commonWords.Contains(word)),
        ];

    static string Stem(string word) => Ending().Replace(word, "");

    [GeneratedRegex("[a-z0-9]+")]
    private static partial Regex Word();

    [GeneratedRegex("(?<=..)(ing|ies|es|ed|s|y|e)$")]
    private static partial Regex Ending();
}

/// <summary>An entry of the game manual, with the words by which <see cref="ManualAnswers"/> finds it.</summary>
sealed record ManualEntry(
    ManualSection Section,
    string Question,
    string Answer,
    HashSet<string> WordsInQuestion,
    HashSet<string> AllWords
);
