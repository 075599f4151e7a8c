namespace Vantrel.Game;

/// <summary>What the assistant explains on the classic pages alone.</summary>
static class ClassicLessons
{
    /// <param name="left">How long it takes until the first league match.</param>
    public static Lesson<ClassicHomeView> Preparation(string club, string left) => new("prep_bar_vessi_seen",
    [
        new($"You are learning fast! I'm sure you will do great things with {club}. Our league match starts in {left}. "
            + "Complete the match preparation before that and our players will perform better. Good luck!", home => home.Matches) { Log = "END_TUTORIAL_VESSI" },
        new("This indicates our readiness for the upcoming league match.", home => home.Preparation),
    ]);

    public static readonly Gesture<Node> WorldTour = new("opened_play_match_first_time", tile => tile, Direction.DownLeft);
}
