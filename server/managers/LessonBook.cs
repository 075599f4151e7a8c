namespace Vantrel.Server;

/// <summary>
/// The lessons that the game has already shown to a manager, so that they aren't repeated on another machine.
/// </summary>
sealed class LessonBook : IManagerData
{
    /// <summary>
    /// Limits for the number of lessons, and for the length of their names. The game itself stays far below them.
    /// </summary>
    const int MaxLessons = 500;
    const int MaxNameLength = 80;

    public List<string> Told = [];

    public bool IsNew(string lesson) =>
        Told.Count < MaxLessons && lesson.Length <= MaxNameLength && !Told.Contains(lesson);

    public IManagerData Import(ImportContext context) =>
        new LessonBook { Told = [.. Told.Where(lesson => lesson.Length <= MaxNameLength).Take(MaxLessons)] };
}

sealed partial class Manager
{
    public LessonBook Lessons = new();
}
