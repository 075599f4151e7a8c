namespace Vantrel.Game;

/// <summary>Shows the manager's next opponent in a cup and when the match begins, or why there is no match.</summary>
public sealed class CupMatchPanel : Panel
{
    readonly ClubCrest crest = new("", 72);
    readonly Label kind = new("", TextStyles.Label.WithColor(Palette.Text.WithOpacity(.85f)));
    readonly Label name = new("", TextStyles.Heading);
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.FixedDigits);
    readonly Label score = new("", TextStyles.Figure) { Active = false };
    readonly Label note = new("", TextStyles.SmallNote.WithColor(Palette.Text)) { Active = false };
    readonly StrengthComparison batting = new(Discipline.Batting);
    readonly StrengthComparison bowling = new(Discipline.Bowling);
    readonly Row strengths;

    public CupMatchPanel()
    {
        Tone = Tone.Match;
        Height = 128;
        Padding = new Inset(Space.Medium + 4, Space.Small);
        Justify = .5f;
        strengths = new() { Gap = Space.Medium, Children = [batting, bowling] };
        var heading = new Row { Gap = Space.Small, Children = [kind, timer] };
        var details = new Column { Grow = 1, Children = [heading, name, score, strengths, note] };
        Add(new Row { Gap = Space.Small, Children = [crest, details, InviteButton, Button] });
    }

    public Button Button { get; } =
        new("")
        {
            Name = nameof(Button),
            Small = true,
            Height = 82,
        };

    /// <summary>Invites other managers. Shown while there are free places in the cup.</summary>
    public Button InviteButton { get; } =
        new("Invite", ButtonKind.Secondary)
        {
            Name = nameof(InviteButton),
            Icon = Icon.AccountPlus,
            Small = true,
            Height = 82,
            Active = false,
        };

    /// <summary>The seconds until the countdown ends, or 0 if there is none.</summary>
    public int TimeLeft => timer.Active ? timer.TimeLeft : 0;

    /// <summary>Called when the countdown ends, for example because the match begins.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    /// <param name="round">The name of the round, such as "Final".</param>
    public void Show(string round, Match match, int ownTeamId, int timeLeft)
    {
        var (own, opponent) = match.SidesOf(ownTeamId);
        if (match.IsLive)
            kind.Text = $"{round} · live now";
        else
            kind.Text = timeLeft > 0 ? $"{round} in" : $"{round} against";
        timer.Show(match.IsLive ? 0 : timeLeft);

        crest.Source = opponent.Logo;
        crest.Active = true;
        name.Text = opponent.Name;
        note.Active = false;

        // the strengths are compared before the match, and the score takes their place
        bool areStrengthsKnown = opponent.Batting > 0;
        batting.Show(own.Batting, opponent.Batting);
        bowling.Show(own.Bowling, opponent.Bowling);
        strengths.Active = !match.IsLive && areStrengthsKnown;
        score.Active = match.IsLive;
        ShowScore(match, ownTeamId);

        var (buttonText, icon) = match.MainAction;
        ShowButton(buttonText, icon);
        // the opponent is known before the match is scheduled, but a line-up can only be set afterwards
        Button.SetEnabled(match.Id > 0, "You can set your line-up a few minutes before the match.");
    }

    public void ShowScore(Match match, int ownTeamId) => score.Text = match.ScoreFor(ownTeamId);

    /// <summary>Shows a message in place of a match.</summary>
    /// <param name="timeLeft">The seconds until the event that <paramref name="text"/> announces. If not 0, a countdown
    /// follows the text.</param>
    public void ShowMessage(string kind, string text, int timeLeft = 0, string note = "")
    {
        this.note.Text = note;
        this.note.Active = note != "";
        // the countdown is in the upper line, so the text that announces it is written there, too
        (this.kind.Text, name.Text) = timeLeft > 0 ? (text, kind) : (kind, text);
        timer.Show(timeLeft);
        crest.Active = false;
        score.Active = false;
        strengths.Active = false;
        Button.Active = false;
    }

    /// <param name="fee">The price in Glintcoins that the button shows, or 0 for none.</param>
    public void ShowButton(string text, Icon icon, int fee = 0)
    {
        Button.Text = text;
        Button.Icon = icon;
        Button.Cost = fee > 0 ? (Currency.Glintcoins, $"{fee}") : null;
        Button.Active = true;
        Button.SetEnabled(true, "");
    }
}
