namespace Vantrel.Game;

/// <summary>The opponent decides: the manager sees that, and then what.</summary>
sealed class OpponentPanel(MatchClient client, MatchEvent question, string deciding, string decided, Bundle choice) : PromptPanel(client, question)
{
    const float SeenFor = 1.2f;

    readonly MatchEvent question = question;
    readonly Label outcome = new("", Letter.BigTitle) { Align = .5f, Height = 60 };

    protected override string Title => deciding;
    protected override string Note => match.away_team_user_name;
    protected override int? TimeAllowed => null;
    protected override Bundle Choice => choice;

    protected override Node[] BuildBody() =>
    [
        new Picture(match.away_team_club_logo_url, 190) { Otherwise = "logo_0", Height = 210 },
        outcome,
    ];

    protected override void OnStart()
    {
        base.OnStart();
        Run(async () =>
        {
            await Screen!.Time.Seconds(question.time_allocated);
            outcome.Text = decided;
            await Screen!.Time.Seconds(SeenFor);
            Decide();
        });
    }

    public static OpponentPanel CallsToss(MatchClient client, MatchEvent question)
    {
        int call = CoinFace.Proposed(question);
        string name = CoinFace.Name(call).ToUpperInvariant();
        return client.match.is_f5_with_fake_multiplayer
            ? new(client, question, "Opponent is calling the toss", $"Opponent has chosen {name}", Answer())
            : new(client, question, "Opponent selecting Toss!", $"Opponent has selected {name}!", Answer());

        Bundle Answer() => Bundle.createFromOneInt("toss_choice", call);
    }

    public static OpponentPanel ChoosesInnings(MatchClient client, MatchEvent question)
    {
        bool userBats = client.game.dice.Chance(.5f);
        return new(client, question, "Opponent selecting Inning!", $"Opponent has chosen to {(userBats ? "Bowl" : "Bat")}",
            Bundle.createFromOneBool("is_user_batting_first", userBats));
    }
}
