namespace Vantrel.Game;

/// <summary>
/// How fast the match runs: as fast as the manager wants it, at its own pace while he is asked something, and not at all
/// while he has paused it or something holds it up.
/// </summary>
public sealed class MatchSpeed(Clock time)
{
    int asked, held;

    /// <summary>1, or 2 for twice as fast.</summary>
    public float match_speed { get; set { field = value; Apply(); } } = 1;

    public bool Paused { get; set { field = value; Apply(); } }

    /// <summary>Everybody waits for something that is shown meanwhile.</summary>
    public async Task HoldWhile(Func<Task> shown)
    {
        held++;
        Apply();
        try
        {
            await shown();
        }
        finally
        {
            held--;
            Apply();
        }
    }

    public Task HoldFor(Popup popup) => HoldWhile(async () => await popup.Left());

    /// <summary>Nobody has to decide in half the time because he likes to watch fast.</summary>
    public void Ask(bool begins)
    {
        asked += begins ? 1 : -1;
        Apply();
    }

    /// <summary>The match is over or left: the game's time is its own again.</summary>
    public void resetTimeScale() => (match_speed, Paused) = (1, false);

    void Apply() => time.Scale = Paused || held > 0 ? 0 : asked > 0 ? 1 : match_speed;
}
