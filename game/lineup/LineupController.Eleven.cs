namespace Vantrel.Game;

/// <summary>The first step: choosing the eleven. The players in the photo are in batting order.</summary>
public sealed partial class LineupController
{
    /// <summary>One message for each tab.</summary>
    static readonly string[] emptyBenchMessages =
    [
        "Nobody on the bench.",
        "No batsmen on the bench.",
        "No bowlers on the bench.",
    ];

    PlayerSort sort = PlayerSort.Stars;

    /// <summary>The slot in the photo that the manager has tapped, to replace its player. Null if none.</summary>
    PhotoSlot? outgoing;

    /// <summary>The player on the bench whom the manager has tapped, to bring him in. Null if none.</summary>
    Player? incoming;

    ElevenStep ElevenStep => View.Eleven;

    void WireEleven()
    {
        foreach (var (i, slot) in ElevenStep.Photo.Slots.Index())
        {
            slot.Pressed = () =>
            {
                outgoing = outgoing == slot ? null : slot;
                if (incoming != null)
                    Exchange(i, incoming);
                ShowEleven();
            };
            slot.PlayerDropped = player =>
            {
                Exchange(i, player);
                ShowEleven();
            };
        }
        ElevenStep.HasTools = Game.HasLineupTools;
        ElevenStep.Toss.Changed += toss => BatFirstOrder.Toss = toss;
        ElevenStep.CaptainButton.Pressed = () => AssignRole(player => BatFirstOrder.CaptainId = player.Id);
        ElevenStep.KeeperButton.Pressed = () => AssignRole(player => BatFirstOrder.WicketKeeperId = player.Id);
        Wire(
            ElevenStep.InfoButton,
            () => Show(new PlayerPopup(incoming ?? outgoing!.Player!)),
            "SET_TACTICS_PLAYER_PANEL_CLICKED"
        );
        ElevenStep.Roles.Changed += tab => Sort(PlayerSort.Of(tab));
        ElevenStep.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, Sort, sort);
        Wire(
            ElevenStep.FormButton,
            () =>
            {
                Game.ShowsForm = !Game.ShowsForm;
                ShowEleven();
            },
            "LINEUP_XI_FORM_TOGGLE_CLICKED",
            onlyNew: true
        );
        ElevenStep.RefreshButton.Pressed = ElevenStep.RefreshButton.DisabledPressed = () =>
            Game.OpenPopup(new ToFormRefresh { Refreshed = () => Run(LoadSquad) });
    }

    void Sort(PlayerSort by)
    {
        sort = by;
        ShowEleven();
        ElevenStep.ScrollToStart();
    }

    void AssignRole(Action<Player> assign)
    {
        assign(outgoing!.Player!);
        ShowEleven();
    }

    void Exchange(int place, Player player)
    {
        Game.Events.Log("SET_LINEUP_PLAYING_ELEVEN_TOGGLE_CLICKED");
        Game.Events.LogForNewManager("LINEUP_XI_PLAYER_CLICKED");
        Lineup.Exchange(place, player);
        outgoing = null;
        incoming = null;
        Game.Dialogs.HideToast();
    }

    /// <summary>
    /// Deselects the player whom the manager has tapped. Escape does this first, and only leaves the step if no player
    /// was selected.
    /// </summary>
    /// <returns>Whether a player was selected.</returns>
    bool ClearSelection()
    {
        if (View.Steps.SelectedIndex != Eleven || outgoing == null && incoming == null)
            return false;
        outgoing = null;
        incoming = null;
        ShowEleven();
        return true;
    }

    /// <summary>
    /// Shows the eleven and the strength of both sides. The strength includes form and fitness if the manager has
    /// chosen to see them.
    /// </summary>
    /// <returns>The strength of the manager's own side.</returns>
    (float Batting, float Bowling) ShowSide(TeamPhoto photo)
    {
        bool inForm = Game.ShowsForm;
        photo.Show(Lineup.Side, BatFirstOrder.CaptainId, BatFirstOrder.WicketKeeperId);
        foreach (var slot in photo.Slots)
            slot.IncludesForm = inForm;
        var strength = Strength(Lineup.Side, inForm);
        photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
        photo.Strength.Show(strength, OpponentStrength(inForm));
        return strength;
    }

    protected override void ShowEleven()
    {
        // looks up the player again, because he may have left the club, or his form may have changed
        incoming = incoming == null ? null : Lineup.FindPlayer(incoming.Id);
        var side = Lineup.Side;
        bool inForm = ElevenStep.FormButton.IsOn = Game.ShowsForm;
        var strength = ShowSide(ElevenStep.Photo);
        ElevenStep.Toss.SelectedIndex = BatFirstOrder.Toss;
        ElevenStep.SortButton.Text = sort.ButtonText;
        ElevenStep.ShowSelection(outgoing, incoming);
        ElevenStep.KeeperButton.SetEnabled(
            outgoing?.Player is not { } chosen || !Lineup.Bowls(chosen),
            "A player who bowls can't keep wicket."
        );
        var bench = Data.Players.Where(player => !Array.Exists(side, one => one?.Id == player.Id)).ToList();
        var shown = sort.Sort(
                bench.Where(player => PlayerSort.IsInTab(player, ElevenStep.Roles.SelectedIndex, Data.Players)),
                inForm
            )
            .ToList();
        // only one note is shown at a time; the next one follows when the manager has dealt with it
        ElevenStep.Note.Text = Notes.FirstOrDefault(
            shown.Count > 0 ? "" : emptyBenchMessages[ElevenStep.Roles.SelectedIndex]
        );
        ElevenStep.Note.Active = ElevenStep.Note.Text != "";
        ElevenStep.Bench.Show(SortMissedFirst(shown), (card, player) =>
        {
            var gain = outgoing?.Player is { } replaced ? GainBy(player, replaced) : (BenchCard.ExchangeEffect?)null;
            card.Show(
                player,
                PlayerSort.DisciplineOf(ElevenStep.Roles.SelectedIndex),
                inForm,
                sort.Figure(player),
                gain
            );
            card.IsHighlighted = player == incoming;
            card.Pressed = () =>
            {
                int free =
                    outgoing == null
                        ? Array.IndexOf(Lineup.Side, null)
                        : ElevenStep.Photo.Slots.ToList().IndexOf(outgoing);
                if (free >= 0)
                    Exchange(free, player);
                else
                    incoming = incoming == player ? null : player;
                ShowEleven();
            };
        });
        UpdateProblems();

        BenchCard.ExchangeEffect GainBy(Player newPlayer, Player oldPlayer)
        {
            Player?[] after = [.. side.Select(player => player == oldPlayer ? newPlayer : player)];
            var (batting, bowling) = Strength(after, inForm);
            float? keeping =
                oldPlayer.Id == BatFirstOrder.WicketKeeperId
                    ? Lineup.BestKeepingStars(after, inForm) - oldPlayer.StarsFor(Discipline.Keeping, inForm)
                    : null;
            return new(batting - strength.Batting, bowling - strength.Bowling, keeping);
        }
    }
}
