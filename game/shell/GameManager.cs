namespace Vantrel.Game;

/// <summary>
/// The game's own object: it lives from the start of the program to its end, survives every change of scene, and
/// holds what all pages share. Its other files open pages, ask the manager, and talk to the server.
/// </summary>
public sealed partial class GameManager : Node
{
    readonly Device device;

    public GameManager(Device device)
    {
        this.device = device;
        images = new(device.CacheFolder, device.Http);
        Children = [parent_panel, popup_canvas];
    }

    /// <summary>The game to which a part of it belongs; none in the gallery.</summary>
    public static GameManager? Of(Node part)
    {
        Node? node = part;
        while (node is not (null or GameManager)) node = node.Parent;
        return node as GameManager;
    }

    public IPreferences preferences => device.Preferences;
    public Sound sound => device.Sound;
    public Dice dice => device.Dice;
    public TimeProvider clock => device.Clock;

    /// <summary>Movements that outlive the page that asked for them.</summary>
    public TweensController tweens => field ??= new(this);

    protected override void OnStart()
    {
        Screen!.SomethingPressed += _ => playButtonClick();
        Screen.Back += goBack;
    }
}
