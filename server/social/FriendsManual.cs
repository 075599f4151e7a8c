/*
 * Supplies the players' help on friendship, gifts and chat as pairs of a question and its answer,
 * which go straight to the base constructor with the section's topic and title. The daily gift
 * limit, the number of rewarded friends and the level for chatting are read from the classes that
 * define them, so these numbers follow the game's settings. The other statements are fixed prose,
 * and must be edited by hand when the rules in classes such as Friendships or Gifts change.
 */
namespace Vantrel.Server;

/// <summary>
/// The gift limit counts what the receiver gets from all friends together, not what one giver hands
/// out: with a limit of 10, somebody who has got 4 today can get 6 more, whoever gives them. Long
/// answers are joined from several literals, so each piece but the last must end with a space, or
/// two words run together.
/// </summary>
sealed class FriendsManual()
    : ManualSection(
        ManualTopic.Friends,
        "Friends and talk",
        "forum",
        place: 181,
        (
            "How do I make friends?",
            "Follow managers on their club's page, or invite several from your friends page. Those who follow you back are your friends. The page also lists "
                + "managers who are waiting for you to follow them back. Some take their time, and others ignore managers far below their level. If the "
                + "server lets you log in with Facebook, your friends page can also find your friends from there, and invite those who don't play yet."
        ),
        (
            "What are friends good for?",
            "You can see who's online, play them right away, and give them Glintcoins you've bought: everybody can get up to "
                + $"{Gifts.MaxPerDay} a day. The league's council, which looks after all managers, also pays you for your first "
                + $"{FriendRewards.MaxFriends} friends."
        ),
        (
            "Why do friends ask for points?",
            "Friends who are close to their next level can ask for the points they still need. You give half, and the council gives the other half. When you're "
                + "close yourself, your friends are asked automatically."
        ),
        (
            "How do I reach a friend elsewhere?",
            "Press your friend on the friends page, and ask for their name on Facebook or their WhatsApp number. This works if they allow it in their settings, "
                + "and they decide what to answer."
        ),
        (
            "Where do managers talk?",
            $"From manager level {Reputations.LevelOf(Feature.Chat)}, you can open chats from home: with everybody, your league, your alliance, or a single "
                + "manager. Each match has a chat too, which everybody can read."
        ),
        (
            "How do I show others a player?",
            "Share him on his page, and paste his details into a chat or a post: they take readers straight to him. You can also share clubs and forum posts. "
                + "If somebody sends you such details elsewhere, paste them into the search."
        ),
        (
            "What if somebody bothers me?",
            "Press a message in a chat to report it, or to block its writer. You can also block managers on their club's page. You'll no longer see what they "
                + "write, and they can't send you anything, but they can still read what you write for everybody. If several managers report something, it's "
                + "hidden until whoever runs the server has looked at it. You can also ask them for help, under \"Support\"."
        )
    );
