namespace Vantrel.Server;

/// <summary>What games have told a manager once: on another machine he needn't hear it again.</summary>
sealed class LessonBook : IManagerBook
{
    /// <summary>Games know far fewer, and shorter ones.</summary>
    const int Most = 500, Longest = 80;

    public List<string> Told = [];

    public bool IsNew(string lesson) => Told.Count < Most && lesson.Length <= Longest && !Told.Contains(lesson);

    /// <summary>The machine that he comes with knows it too.</summary>
    public IManagerBook Arrive(Arrival arrival) => new LessonBook { Told = [.. Told.Where(lesson => lesson.Length <= Longest).Take(Most)] };
}

sealed partial class Manager
{
    public LessonBook Lessons = new();
}
