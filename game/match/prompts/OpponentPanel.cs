/*
 * Plays out a decision of the opponent that is already settled when the panel is created. The
 * static methods fix the texts and the answer together, and OnStart then runs the timed sequence:
 * wait, reveal, wait again, decide. The manager's input plays no part in it.
 */
namespace Vantrel.Game;

/// <summary>The opponent decides: the manager sees that, and then what.</summary>
sealed class OpponentPanel(MatchClient client, MatchEvent question, string deciding, string decided, Bundle choice) : PromptPanel(client, question)
{
    /// <summary>How long he thinks.</summary>
    float Seconds { get; init; } = question.time_allocated;

    /// <summary>
    /// With no decision to read, the second wait is zero, so the panel decides right after the
    /// reveal step.
    /// </summary>
    float SeenFor => decided == "" ? 0 : match.is_f5_with_fake_multiplayer ? 2 : 1;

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
            await Screen!.Time.Seconds(Seconds);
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

        // Uses the same call as the announcement, so the text and the answer can't disagree.
        Bundle Answer() => Bundle.createFromOneInt("toss_choice", call);
    }

    public static OpponentPanel ChoosesInnings(MatchClient client, MatchEvent question)
    {
        // Drawn once for both text and answer. The text takes the opponent's side: if this is
        // true, he "has chosen to Bowl" and is_user_batting_first is true.
        bool userBats = client.game.dice.Chance(.5f);
        return new(client, question, "Opponent selecting Inning!", $"Opponent has chosen to {(userBats ? "Bowl" : "Bat")}",
            Bundle.createFromOneBool("is_user_batting_first", userBats));
    }

    /// <summary>Another manager would take a moment to choose his players. Nobody else is waited for.</summary>
    public static OpponentPanel? Selects(MatchClient client, MatchEvent question)
    {
        // Callers must handle null, which means that there is no panel to show.
        if (!client.match.is_f5_with_fake_multiplayer) return null;
        // The bowler event is tested first, so the opener flag only matters for other events.
        string what = question.event_type == "OPPONENT_BOWLER_SELECTION" ? "Opponent selecting Bowler!"
            : question.default_choice_data.getBool("show_opponent_opener_selection_message", false) ? "Opponent selecting openers"
            : "Opponent choosing next batsman";
        // The empty text skips the reveal time, and the initializer replaces the question's
        // allotted time before OnStart reads it.
        return new(client, question, what, "", new()) { Seconds = client.game.dice.Between(1, 3) };
    }
}
