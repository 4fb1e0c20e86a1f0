/*
 * Parses an SVG file with libxml2 and copies its elements into a tree of `RecipeElement`, so that
 * the parsed document can be freed at once. Formulas in the attributes stay plain text here, and
 * text between the tags is dropped.
 */
#include "tools/cook/art/Recipe.h"

#include "tools/cook/Stage.h"

#include <libxml/parser.h>

namespace Com::Velquor::Cook {

namespace {

std::string TextOf(const xmlChar* text) { return text ? reinterpret_cast<const char*>(text) : ""; }

// Reads an element without the attributes that have a prefix, in which drawing programs keep their own notes.
RecipeElement Read(const xmlNode& node) {
    RecipeElement element{TextOf(node.name), int(xmlGetLineNo(&node))};
    for (const xmlAttr* attribute = node.properties; attribute; attribute = attribute->next) {
        std::string name = TextOf(attribute->name);
        // `href` is the exception to the rule about prefixes. It is kept under its bare name, so
        // `xlink:href` becomes `href`.
        if (!attribute->ns || name == "href")
            element.attributes.emplace_back(name, attribute->children ? TextOf(attribute->children->content) : "");
    }
    // Elements with a prefix are skipped together with all that they contain.
    for (const xmlNode* child = node.children; child; child = child->next)
        if (child->type == XML_ELEMENT_NODE && !(child->ns && child->ns->prefix)) element.children.push_back(Read(*child));
    return element;
}

}

// The result points into `attributes`, so it holds only while these stay unchanged. It is null if
// there is no such attribute.
const std::string* RecipeElement::Find(std::string_view attribute) const {
    for (const auto& [key, value] : attributes)
        if (key == attribute) return &value;
    return nullptr;
}

Recipe::Recipe(const Source& source) : file(source.name) {
    std::unique_ptr<xmlParserCtxt, decltype(&xmlFreeParserCtxt)> parser(xmlNewParserCtxt(), xmlFreeParserCtxt);
    std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)> document(xmlCtxtReadMemory(parser.get(), source.bytes.data(), int(source.bytes.size()),
                                                                              nullptr, nullptr,
                                                                              XML_PARSE_NONET | XML_PARSE_NOERROR | XML_PARSE_NOWARNING),
                                                            xmlFreeDoc);
    if (!document) {
        std::string message = parser->lastError.message ? parser->lastError.message : "not a vector file";
        // libxml2 ends its messages with a line break, so only the first line goes into the Fault.
        throw Fault(source, parser->lastError.line, message.substr(0, message.find('\n')));
    }
    root = Read(*xmlDocGetRootElement(document.get()));
}

}
