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
        foreach (var (place, slot) in ElevenStep.Photo.Slots.Index())
            WireSlot(slot, place);
        ElevenStep.Toss.Changed += toss => BatFirstOrder.Toss = toss;
        ElevenStep.CaptainButton.Pressed = () => AssignRole(player => BatFirstOrder.CaptainId = player.Id);
        ElevenStep.KeeperButton.Pressed = () => AssignRole(player => BatFirstOrder.WicketKeeperId = player.Id);
        // shows the player who has been tapped on the bench or, if there is none, the one in the photo
        Wire(
            ElevenStep.InfoButton,
            () => Show(new PlayerPopup(incoming ?? outgoing!.Player!)),
            "SET_TACTICS_PLAYER_PANEL_CLICKED"
        );
        WireTools();
    }

    /// <summary>Lets the manager tap a player in the photo, or drag another one onto him.</summary>
    void WireSlot(PhotoSlot slot, int place)
    {
        slot.Pressed = () =>
        {
            outgoing = outgoing == slot ? null : slot;
            if (incoming != null)
                Exchange(place, incoming);
            ShowEleven();
        };
        slot.PlayerDropped = player =>
        {
            Exchange(place, player);
            ShowEleven();
        };
    }

    /// <summary>Connects the tools that help to find players on the bench.</summary>
    void WireTools()
    {
        ElevenStep.HasTools = Game.HasLineupTools;
        ElevenStep.Roles.Changed += tab => Sort(PlayerSort.GetInitialSort(tab));
        ElevenStep.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, Sort, sort);
        Wire(ElevenStep.FormButton, ToggleForm, "LINEUP_XI_FORM_TOGGLE_CLICKED", onlyNew: true);
        ElevenStep.RefreshButton.Pressed = OpenFormRefresh;
        ElevenStep.RefreshButton.DisabledPressed = OpenFormRefresh;
    }

    void ToggleForm()
    {
        Game.ShowsForm = !Game.ShowsForm;
        ShowEleven();
    }

    void OpenFormRefresh() => Game.OpenPopup(new ToFormRefresh { Refreshed = () => Run(LoadSquad) });

    void Sort(PlayerSort newSort)
    {
        sort = newSort;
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

    /// <summary>Whether the manager has tapped a player in the open step.</summary>
    bool HasSelection => View.Steps.SelectedIndex == Eleven && (outgoing != null || incoming != null);

    void ClearSelection()
    {
        outgoing = null;
        incoming = null;
        ShowEleven();
    }

    /// <summary>
    /// Shows the eleven and the strength of both sides. The strength includes form and fitness if the manager has
    /// chosen to see them.
    /// </summary>
    void ShowSide(TeamPhoto photo)
    {
        bool inForm = Game.ShowsForm;
        photo.Show(Lineup.Side, BatFirstOrder.CaptainId, BatFirstOrder.WicketKeeperId);
        foreach (var slot in photo.Slots)
            slot.IncludesForm = inForm;
        photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
        photo.Strength.Show(CalculateStrength(Lineup.Side, inForm), CalculateOpponentStrength(inForm));
    }

    protected override void ShowEleven()
    {
        // looks up the player again, because he may have left the club, or his form may have changed
        incoming = incoming == null ? null : Lineup.FindPlayer(incoming.Id);
        ShowSide(ElevenStep.Photo);
        ElevenStep.ShowSelection(outgoing, incoming);
        ElevenStep.Toss.SelectedIndex = BatFirstOrder.Toss;
        bool isBowlerChosen = outgoing?.Player is { } chosenPlayer && Lineup.Bowls(chosenPlayer);
        ElevenStep.KeeperButton.SetEnabled(!isBowlerChosen, "A player who bowls can't keep wicket.");
        ElevenStep.FormButton.IsOn = Game.ShowsForm;
        ElevenStep.SortButton.Text = sort.ButtonText;
        ShowBench();
        UpdateProblems();
    }

    /// <summary>
    /// Shows the players who aren't in the side, and fit the open tab. If the manager has tapped a player in the photo,
    /// each card shows what the side would gain or lose.
    /// </summary>
    void ShowBench()
    {
        int tab = ElevenStep.Roles.SelectedIndex;
        var players = FindBenchPlayers(tab);

        // only one note is shown at a time; the next one follows when the manager has dealt with it
        ElevenStep.Note.Text = Notes.FirstOrDefault(players.Count > 0 ? "" : emptyBenchMessages[tab]);
        ElevenStep.Note.Active = ElevenStep.Note.Text != "";

        var strength = CalculateStrength(Lineup.Side, Game.ShowsForm);
        ElevenStep.Bench.Show(SortMissedFirst(players), (card, player) =>
        {
            BenchCard.ExchangeEffect? effect = outgoing?.Player is { } oldPlayer
                ? CalculateEffect(player, oldPlayer, strength)
                : null;
            card.Show(player, PlayerSort.DisciplineOf(tab), Game.ShowsForm, sort.Figure(player), effect);
            card.IsHighlighted = player == incoming;
            card.Pressed = () => ChooseFromBench(player);
        });
    }

    List<Player> FindBenchPlayers(int tab)
    {
        var side = Lineup.Side;
        var bench = Data.Players.Where(player => !Array.Exists(side, member => member?.Id == player.Id));
        var playersInTab = bench.Where(player => PlayerSort.IsInTab(player, tab, Data.Players));
        return [.. sort.Sort(playersInTab, Game.ShowsForm)];
    }

    /// <summary>Calculates what the side would gain or lose if one player replaced another.</summary>
    BenchCard.ExchangeEffect CalculateEffect(
        Player newPlayer,
        Player oldPlayer,
        (float Batting, float Bowling) currentStrength
    )
    {
        bool inForm = Game.ShowsForm;
        Player?[] newSide = [.. Lineup.Side.Select(player => player == oldPlayer ? newPlayer : player)];
        var (batting, bowling) = CalculateStrength(newSide, inForm);
        float? keepingGain = null;
        if (oldPlayer.Id == BatFirstOrder.WicketKeeperId)
            keepingGain = Lineup.FindBestKeepingStars(newSide, inForm) - oldPlayer.StarsFor(Discipline.Keeping, inForm);
        return new(batting - currentStrength.Batting, bowling - currentStrength.Bowling, keepingGain);
    }

    /// <summary>
    /// Puts a player in the place that the manager has tapped, or else in the first free one. If there is neither, the
    /// manager can choose next whom he replaces.
    /// </summary>
    void ChooseFromBench(Player player)
    {
        int place =
            outgoing == null ? Array.IndexOf(Lineup.Side, null) : ElevenStep.Photo.Slots.ToList().IndexOf(outgoing);
        bool hasPlace = place >= 0;
        if (hasPlace)
            Exchange(place, player);
        else
            incoming = incoming == player ? null : player;
        ShowEleven();
    }
}
