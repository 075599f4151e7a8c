/*
 * Plays out a toss whose outcome is already in the question's data. OnStart runs the sequence: a
 * sound, the flight, the result text, a pause, and then Decide with an empty answer. During the
 * flight, Fly hands side, openness and height to the coin node, which only draws them.
 */
namespace Vantrel.Game;

/// <summary>The coin is in the air, and comes down. Nothing is asked.</summary>
sealed class CoinFlipPanel(MatchClient client, MatchEvent question) : PromptPanel(client, question)
{
    const float InTheAir = 1.5f, SeenFor = 1, SeenTogether = 2.5f, Flight = 130, Size = 170;
    /// <summary>
    /// Must be even, or the coin would land with the other side up.
    /// </summary>
    const int HalfTurns = 12;

    readonly int face = question.default_choice_data.getInt("generated_toss", CoinFace.Heads);
    readonly Label result = new("", Letter.BigTitle) { Align = .5f };
    readonly Coin coin = new() { Height = Size + Flight };

    protected override string Title => "The toss";
    protected override string Note => $"{(callerIsUser ? "You have" : $"{match.away_team_name} has")} called {(Called == CoinFace.Heads ? "heads" : "tails")}";
    protected override int? TimeAllowed => null;
    protected override Bundle Choice => new();

    int Caller => Proposed.getInt("toss_called_by_team_id", -1);
    bool callerIsUser => Caller == match.home_team_id;

    /// <summary>Matches tell either whether the caller has won, or who has.</summary>
    bool UserWon => Proposed.getBool("has_user_won_the_toss", Proposed.getInt("toss_winner_team_id", -1) == Caller) == callerIsUser;

    /// <summary>
    /// The two are equal exactly when the caller has won, and then the call matches the face that
    /// lands up; otherwise it was the other one.
    /// </summary>
    int Called => UserWon == callerIsUser ? face : 1 - face;

    protected override Node[] BuildBody() => [coin, result];

    protected override void OnStart()
    {
        base.OnStart();
        Client.game.playOneShot(Sounds.Coin);
        Run(async () =>
        {
            await this.Animate("Coin", InTheAir, Fly, Ease.Linear).Ended();
            result.Text = UserWon ? "You have won the toss" : "Opponent has won the toss";
            result.Style = Letter.BigTitle.In(UserWon ? Palette.Lime : Palette.Text);
            await Screen!.Time.Seconds(match.is_f5_with_fake_multiplayer ? SeenTogether : SeenFor);
            Decide();
        });
    }

    /// <summary>It turns over and over, and ends with its face up.</summary>
    void Fly(float part)
    {
        float turn = part * HalfTurns;
        // Adding .5 swaps the side while the coin is edge-on: at turn .5 the cosine is 0, and
        // (int)1 gives the other side.
        coin.Face = (int)(turn + .5f) % 2 == 0 ? face : 1 - face;
        coin.Openness = Math.Abs(MathF.Cos(turn * MathF.PI));
        // A parabola: 0 at both ends, and 130 * 4 * .5 * .5 = 130 halfway.
        coin.Rise = Flight * 4 * part * (1 - part);
        coin.Invalidate();
    }

    sealed class Coin : Node
    {
        public int Face;
        public float Openness = 1, Rise;

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Oval(W / 2, H - 12, 70 - Rise * .2f, 9, Palette.Night.Faint(.5f));
            canvas.Save();
            canvas.Translate(W / 2, H - Size / 2 - 14 - Rise);
            // The minimum keeps a thin edge visible when the openness reaches 0. Scaling after the
            // move squashes the coin about its own centre.
            canvas.Scale(1, Math.Max(.06f, Openness));
            CoinFace.Draw(canvas, 0, 0, Size, Face);
            canvas.Restore();
        }
    }
}
