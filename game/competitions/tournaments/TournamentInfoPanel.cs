/*
 * Lays out a prize banner, a note, a grid of buttons, the rules and a join button once, in the
 * constructor. Show then fills in the texts and switches each part on or off from the overview,
 * and can be called again after each refresh. The panel only decides which buttons are visible:
 * TournamentController sets what they do when pressed.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the prize and the rules of a tournament, with buttons to join it, to invite others, and to chat.
/// </summary>
public sealed class TournamentInfoPanel : Column
{
    /// <summary>The ID of a tournament's chat if the manager can't take part in it.</summary>
    public const int NoChat = -1;

    /// <summary>
    /// Fixed, so that long rules scroll inside their panel instead of pushing the join button
    /// further down.
    /// </summary>
    const float RulesHeight = 380;

    readonly CupBanner prize = new() { Grow = 1 };
    readonly Explanation rules = new();
    readonly Paragraph message = new("", TextStyles.Body.WithColor(Palette.GoldLight));
    readonly Panel note;
    readonly Grid buttons;

    public TournamentInfoPanel()
    {
        Gap = Space.Medium;
        var noteIcon = new IconView(Icon.Bullhorn, Palette.Gold, 34);
        var noteContents = new Row
        {
            Gap = Space.Medium,
            Children = [noteIcon, new Node { Grow = 1, Children = [message] }],
        };
        note = new() { Tone = Tone.Well, Children = [noteContents] };
        buttons = new()
        {
            Columns = 2,
            Gap = Space.Small,
            Children = [InviteButton, GiveGlintcoinsButton, RewardsButton, ChatButton],
        };
        var rulesPanel = new Panel
        {
            Height = RulesHeight,
            Children = [new Label("Rules", TextStyles.Heading), new ScrollView { Grow = 1, Child = rules }],
        };
        Children = [prize, note, buttons, rulesPanel, RegisterButton];
    }

    public Button InviteButton { get; } = CreateButton("Invite managers", Icon.AccountPlus, nameof(InviteButton));
    public Button GiveGlintcoinsButton { get; } =
        CreateButton("Who invited you?", Icon.Gift, nameof(GiveGlintcoinsButton));
    public Button RewardsButton { get; } = CreateButton("Your progress", Icon.TrendingUp, nameof(RewardsButton));
    public Button ChatButton { get; } = CreateButton("Chat", Icon.Forum, nameof(ChatButton));
    public Button RegisterButton { get; } =
        new("Join")
        {
            Name = nameof(RegisterButton),
            Icon = Icon.LoginVariant,
            Height = Space.MainButton,
        };

    static Button CreateButton(string text, Icon icon, string name) =>
        new(text, ButtonKind.Secondary)
        {
            Icon = icon,
            Name = name,
            Small = true,
            Height = 76,
        };

    public void Show(TournamentOverviewData overview, string name, CupStyle cup)
    {
        prize.Show(cup, "The prize", name, overview.PrizeText);
        prize.Active = overview.PrizeText != "";
        // Trim removes the space that is left over if one text is empty: "" and "Join us" give
        // "Join us". If both are empty, the result is "", which hides the note below.
        string noteText = $"{overview.EntrantsText} {overview.CustomMessage}".Trim();
        message.Text = noteText;
        note.Active = noteText != "";
        rules.Text = overview.Rules;

        InviteButton.Active = overview.CanInvite;
        GiveGlintcoinsButton.Active = overview.CanRewardInviter;
        RewardsButton.Active = overview.HasGains;
        // Must compare with the same constant that TournamentController uses to decide whether the
        // overview has to supply the chat's ID.
        ChatButton.Active = overview.ChatBoxId != NoChat;
        RegisterButton.Active = overview.CanRegister;
        // Has to come after the four buttons in the grid have been switched, as it reads their
        // state. The join button sits outside the grid and doesn't count.
        buttons.Active = buttons.Children.Any(button => button.Active);
    }
}
