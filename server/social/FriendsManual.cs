namespace Vantrel.Server;

sealed class FriendsManual() : ManualSection(ManualTopic.Friends, "Friends and talk", "forum", place: 181,
    ("How do I make friends?",
     "Follow managers on their club's page, or invite several from your friends page. Whoever follows you back is your friend, and whoever waits for you to "
         + "do so stands there too. Some take their time, and a few only talk to managers of their own level. Where you can log in with Facebook, your friends "
         + "page finds those you have there, and can invite the others."),
    ("What are friends good for?",
     "You see who is there, play against them at once, and can give them Glintcoins that you have bought. The league's council, which looks after all "
         + $"managers, pays for your first {FriendRewards.MaxFriends} friends too."),
    ("Why do friends ask for points?",
     "Friends who are close to their next level can ask for the points that are missing. You give half of them, the council the other half. When you are "
         + "close yourself, your friends are asked for you."),
    ("How do I reach a friend elsewhere?",
     "Press your friend on the friends page, and ask for a name on Facebook or a WhatsApp number. That works with those who allow it in their settings, "
         + "and they decide what they answer."),
    ("Where do managers talk?",
     $"From manager level {Reputations.LevelOf(Feature.Chat)} on, the chats open from home: with everybody, with your league, with your alliance and with "
         + "single managers."),
    ("How do I show others a player?",
     "Share him on his page, and paste what you get into a chat or a post: whoever reads it finds the way to him there. Clubs and posts "
         + "of the forum can be shared as well. And what somebody has sent you elsewhere, you can paste into the search."),
    ("Somebody bothers me. What can I do?",
     "Press the words in a chat to report them, or block who wrote them: neither of you hears from the other any more. What several report is hidden until "
        + "whoever runs the server has looked at it."));
