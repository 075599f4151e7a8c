namespace Vantrel.Server;

/// <summary>The lessons that a manager has been given by the game, so that they aren't repeated on another machine.</summary>
sealed class LessonBook : IManagerBook
{
    /// <summary>Limits for the number of lessons, and for the length of their names. The game itself stays far below them.</summary>
    const int Most = 500, Longest = 80;

    public List<string> Told = [];

    public bool IsNew(string lesson) => Told.Count < Most && lesson.Length <= Longest && !Told.Contains(lesson);

    /// <summary>Takes over all lessons, as the manager's own machine remembers them too.</summary>
    public IManagerBook Arrive(Arrival arrival) => new LessonBook { Told = [.. Told.Where(lesson => lesson.Length <= Longest).Take(Most)] };
}

sealed partial class Manager
{
    public LessonBook Lessons = new();
}
