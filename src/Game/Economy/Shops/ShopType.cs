/*
 * Numbers the kinds of shop, from Normal = 1 to Glory = 6.
 */
namespace GameClient;

public enum ShopType { Normal = 1, Arena, Guild, Conquest, Mine, Glory }
