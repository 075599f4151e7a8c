namespace Vantrel.Game;

/// <summary>
/// A question to the manager that rises over the desk of the match. It is asked once and has exactly one answer: the one
/// that he gives, or, when his time is up, the choice as it stands then.
/// </summary>
/// <remarks>
/// A new question is a class that derives from this one, with a line in <see cref="Prompts"/>. It says what it shows and what
/// its <see cref="Choice"/> is, and calls <see cref="Decide"/> when the manager has decided.
/// </remarks>
public abstract class PromptPanel : View
{
    const float Moving = .3f;

    readonly Signal decided = new();
    readonly CountdownImageController countdown = new(78, Palette.Gold) { Stays = true, Active = false };
    readonly Label note = new("", Letter.Note);
    readonly MatchEvent question;
    Bundle? decision;
    bool takesKeys;

    protected PromptPanel(MatchClient client, MatchEvent question)
    {
        (Client, this.question) = (client, question);
        (Anchor, Width) = (new(0, 1), Screen.PageWidth);
    }

    protected MatchClient Client { get; }
    protected Match match => Client.match;

    /// <summary>What the match proposes, by the names that the question's type gives them.</summary>
    protected Bundle Proposed => question.default_choice_data;

    /// <summary>What is answered when the manager decides now.</summary>
    protected abstract Bundle Choice { get; }

    /// <summary>Seconds that the manager has; null: as many as he likes.</summary>
    protected virtual int? TimeAllowed => TakesHisTime || question.time_allocated < 0 ? null : question.time_allocated;

    /// <summary>Whether he may look at everything first: in his first match and on a world tour, unless an opponent waits for him.</summary>
    protected virtual bool TakesHisTime => !match.is_f5_with_fake_multiplayer
        && (match.is_offline_match || match.is_undergoing_world_tour || Client.match_data.count_of_completed_f5_pool_matches == 0
            || Client.game.current_user_data is { has_completed_tutorial: false });

    /// <summary>Empty: the body takes the whole panel.</summary>
    protected abstract string Title { get; }
    protected virtual string Note => "";

    /// <summary>Something has changed that the note speaks of.</summary>
    protected void TellNote() => (note.Text, note.Active) = (Note, Note != "");

    /// <summary>Stands before the title: a shirt, a crest.</summary>
    protected virtual Node? Picture => null;

    /// <summary>All that lies under the title, from top to bottom.</summary>
    protected abstract Node[] BuildBody();

    protected sealed override Node Build()
    {
        TellNote();
        var head = new Row { Gap = Space.Medium, Height = 80 };
        if (Picture is { } picture) head.Add(picture);
        head.Add(new Column { Grow = 1, Gap = 2, Children = [new Label(Title, Letter.Heading), note] });
        head.Add(countdown);
        return new PromptGround { Children = Title == "" ? BuildBody() : [head, .. BuildBody()] };
    }

    public override bool Focusable => takesKeys;

    /// <summary>The Tab key goes on from here, and not from somewhere in the match.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        if (Screen!.Focus.Node is { } focused && !Client.Page.Holds(focused)) return;
        takesKeys = true;
        Screen.Focus.Set(this);
        takesKeys = false;
    }

    /// <summary>His time is up before he has decided.</summary>
    protected virtual void OnTimeUp() { }

    /// <summary>Answers with the choice as it stands. What comes after the first answer is void.</summary>
    protected void Decide()
    {
        if (decision != null) return;
        decision = Choice;
        // a second tap is not for what lies behind
        Add(new Node { Solid = true });
        decided.Set();
    }

    /// <summary>Rises, waits for the answer, and is gone.</summary>
    internal async Task<Bundle> Ask()
    {
        Offset = new(0, MatchView.DeskHeight);
        this.MoveTo(new SKPoint(), Moving);
        if (TimeAllowed is { } seconds)
        {
            countdown.startCountdown(seconds);
            Run(async () =>
            {
                await Screen!.Time.Seconds(seconds);
                if (decision == null) OnTimeUp();
                Decide();
            });
        }
        await decided.Wait();
        countdown.resetCountdown();
        this.MoveTo(new SKPoint(0, H), Moving, Ease.In).Then(Destroy);
        return decision!;
    }
}

/// <summary>The ground of a question, as high as the desk or higher.</summary>
sealed class PromptGround : Column
{
    public PromptGround() => (Gap, Padding, Kept, Bleed, Solid) =
        (Space.Medium, new Inset(Space.Edge, Space.Medium + 4, Space.Edge, Space.Large), true, 50, true);

    protected override SKSize Measure(float available)
    {
        var size = base.Measure(available);
        return new(available, Math.Max(size.Height, MatchView.DeskHeight));
    }

    protected override void Draw(SKCanvas canvas)
    {
        var r = new SKRect(0, 0, W, H + 40);
        canvas.Shadow(r, Space.LargeCorner, Palette.Night.Faint(.8f), 40, -8);
        canvas.Box(r, Space.LargeCorner, Fill.Down(Palette.PanelTop, Palette.PanelLow.Darker(.15f)));
        canvas.Outline(r.Grown(1), Space.LargeCorner, SKColors.White.Faint(.28f), 2);
    }
}
